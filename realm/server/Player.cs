using System.Buffers.Binary;
using System.Globalization;
using System.Net.Sockets;
using Proto;

namespace Server;

/// <summary>One connected player: what he asks and what he is answered. A new message of the realm begins in <see cref="Handle"/>.</summary>
public sealed class Player(Accounts accounts, NetworkStream stream)
{
    // What the client's table "error" says for them.
    private const int NameTaken = 2001;
    private const int NameUnfit = 2002;
    private const int AccountFull = 2003;
    private const int NotSaved = 2004;
    private const int NotLoggedIn = 1004;

    private string? _account;

    public void Handle(int id, byte[] body)
    {
        switch (id)
        {
            case 10700101:
                var entry = Read<Proto10700101>(body);
                _account = entry.account.Length > 0 ? entry.account : null;
                Send(new Proto50700101());
                break;
            case 10999999:
                break;
            case var _ when _account == null:
                Send(new Proto50999999 { drop_reason = 2 }, NotLoggedIn);
                break;
            case 10600107:
                SendRoles();
                break;
            case 10600105:
                Send(new Proto50600105 { name = Names.Random(Read<Proto10600105>(body).sex, accounts.IsTaken) });
                break;
            case 10600102:
                CreateRole(Read<Proto10600102>(body));
                break;
            case 10600104:
                accounts.Remove(_account, Read<Proto10600104>(body).role_id);
                SendRoles();
                break;
            case 10600101:
                Enter(Read<Proto10600101>(body));
                break;
        }
    }

    private void SendRoles()
    {
        var reply = new Proto50600107 { server_type = 1, career = 1, rand_name = Names.Random(1, accounts.IsTaken) };
        foreach (var role in accounts.RolesOf(_account!))
        {
            reply.role_data.Add(new ProtoRoleData
            {
                role_id = role.Id,
                name = role.Name,
                level = role.Level,
                career = role.Career,
                sex = role.Sex,
            });
        }
        Send(reply);
    }

    private void CreateRole(Proto10600102 wish)
    {
        var name = wish.name.Trim();
        var error = !Names.IsFit(name) ? NameUnfit
            : accounts.IsTaken(name) ? NameTaken
            : accounts.RolesOf(_account!).Count >= Accounts.MostRoles ? AccountFull
            : 0;
        try
        {
            if (error == 0 && !accounts.TryAdd(_account!, new Role { Name = name, Career = Math.Clamp(wish.career, 1, 3), Sex = Math.Clamp(wish.sex, 1, 2) }))
                error = NameTaken;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(problem.Message);
            error = NotSaved;
        }
        Send(new Proto50600102 { test = error == 0 ? 1 : 0 }, error);
        if (error == 0)
            SendRoles();
    }

    private void Enter(Proto10600101 wish)
    {
        var reply = new Proto50600101 { role_id = wish.role_id, server_type = 1 };
        foreach (var role in accounts.RolesOf(_account!))
            reply.role_list.Add(new ProtoGateRole { role_id = role.Id, name = role.Name, level = role.Level, sex = role.Sex, career = role.Career });
        Send(reply);
    }

    private static T Read<T>(byte[] body) where T : ProtoMessage => ProtobufNet.unSerialize(body, typeof(T)) as T ?? throw new IOException("A body can't be read.");

    private void Send(ProtoMessage message, int error = 0)
    {
        const int HeadSize = 12;
        var body = ProtobufNet.Serialize(message);
        var frame = new byte[HeadSize + body.Length];
        BinaryPrimitives.WriteInt32LittleEndian(frame, body.Length + HeadSize - sizeof(int));
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(4), int.Parse(message.GetType().Name.AsSpan("Proto".Length), CultureInfo.InvariantCulture));
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(8), error);
        body.CopyTo(frame, HeadSize);
        stream.Write(frame);
    }
}
