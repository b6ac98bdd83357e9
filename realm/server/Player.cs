using System.Net.Sockets;
using System.Threading.Channels;
using Proto;

namespace Server;

/// <summary>
/// One connected player: the login and his roles. What he asks in the world goes to the <see cref="World"/>, where each feature says what
/// it hears.
/// </summary>
public sealed class Player(Accounts accounts, World world, NetworkStream stream)
{
    // Who reads no longer is given up, or his messages would fill the memory.
    private const int MostWaiting = 10_000;
    private const int MostWaitingBytes = 4 << 20;

    // What the client's table "error" says for them.
    private const int NameTaken = 2001;
    private const int NameUnfit = 2002;
    private const int AccountFull = 2003;
    private const int NotSaved = 2004;
    private const int NoSuchHero = 2005;
    private const int NotLoggedIn = 1004;

    private readonly Channel<byte[]> _outgoing = Channel.CreateBounded<byte[]>(new BoundedChannelOptions(MostWaiting) { SingleReader = true });

    private long _waitingBytes;

    /// <summary>His connection has ended.</summary>
    public bool HasLeft { get; private set; }

    /// <summary>Who has logged in; null before that.</summary>
    public string? Account { get; private set; }

    /// <summary>When the world's heart last asked for his, until he answers; belongs to the world's thread, as the next two do.</summary>
    public long? AskedAt { get; set; }

    /// <summary>How long a message from him travels, once he has answered.</summary>
    public int? WayMilliseconds { get; set; }

    /// <summary>Whom he plays.</summary>
    public Hero? Hero { get; set; }

    /// <summary>Writes what is sent, until the connection ends: nobody waits for a slow line.</summary>
    public async Task Deliver()
    {
        try
        {
            await foreach (var frame in _outgoing.Reader.ReadAllAsync())
            {
                await stream.WriteAsync(frame);
                Interlocked.Add(ref _waitingBytes, -frame.Length);
            }
        }
        catch (Exception problem) when (problem is IOException or ObjectDisposedException)
        {
            // The player has left.
        }
        stream.Dispose();
    }

    public void End()
    {
        HasLeft = true;
        _outgoing.Writer.TryComplete();
        world.Post(() => world.Travels.Leave(this));
    }

    public void SendAway(int reason)
    {
        Send(new Proto50999999 { drop_reason = reason });
        _outgoing.Writer.TryComplete();
    }

    public void Handle(int id, byte[] body)
    {
        switch (id)
        {
            case 10700101:
                var entry = Frames.Read<Proto10700101>(body);
                Account = entry.account.Length > 0 ? entry.account : null;
                Send(new Proto50700101());
                break;
            case 10999999:
                world.Beats.Hear(this);
                break;
            case var _ when Account == null:
                Send(new Proto50999999 { drop_reason = 2 }, NotLoggedIn);
                break;
            case 10600107:
                SendRoles();
                break;
            case 10600105:
                Send(new Proto50600105 { name = Names.Random(Frames.Read<Proto10600105>(body).sex, accounts.IsTaken) });
                break;
            case 10600102:
                CreateRole(Frames.Read<Proto10600102>(body));
                break;
            case 10600104:
                RemoveRole(Frames.Read<Proto10600104>(body).role_id);
                break;
            case 10600101:
                Enter(Frames.Read<Proto10600101>(body));
                break;
            default:
                world.Receive(this, id, body);
                break;
        }
    }

    private void SendRoles()
    {
        var reply = new Proto50600107 { server_type = 1, career = 1, rand_name = Names.Random(1, accounts.IsTaken) };
        foreach (var role in accounts.RolesOf(Account!))
        {
            var looks = world.Wardrobe.Looks(role);
            reply.role_data.Add(new ProtoRoleData
            {
                role_id = role.Id,
                name = role.Name,
                level = role.Level,
                career = role.Career,
                sex = role.Sex,
                weapon = looks.weapon,
                clothes = looks.clothes,
                wing = looks.wing,
                cloak = looks.cloak,
                fashion_head = looks.fashion_headdress_id,
                mw_shape = looks.mw_shape,
                fairy_shape = looks.fairy_shape,
                spoor_shape = looks.spoor_shape,
            });
        }
        Send(reply);
    }

    private void CreateRole(Proto10600102 wish)
    {
        var name = wish.name.Trim();
        var error = !Names.IsFit(name) ? NameUnfit
            : accounts.IsTaken(name) ? NameTaken
            : accounts.RolesOf(Account!).Count >= Accounts.MostRoles ? AccountFull
            : 0;
        try
        {
            if (error == 0 && !accounts.TryAdd(Account!, new Role { Name = name, Career = Math.Clamp(wish.career, 1, 3), Sex = Math.Clamp(wish.sex, 1, 2) }))
                error = NameTaken;
        }
        catch (Exception problem) when (Accounts.IsOfDisk(problem))
        {
            Console.Error.WriteLine(problem.Message);
            error = NotSaved;
        }
        Send(new Proto50600102 { test = error == 0 ? 1 : 0 }, error);
        if (error == 0)
            SendRoles();
    }

    private void RemoveRole(long id)
    {
        try
        {
            if (accounts.Remove(Account!, id))
                world.Travels.Forget(id);
        }
        catch (Exception problem) when (Accounts.IsOfDisk(problem))
        {
            Console.Error.WriteLine(problem.Message);
            Say("This hero can't be removed! The disk is full, or nobody may write there.");
        }
        SendRoles();
    }

    private void Enter(Proto10600101 wish)
    {
        var reply = new Proto50600101 { role_id = wish.role_id, server_type = 1 };
        var roles = accounts.RolesOf(Account!);
        foreach (var role in roles)
            reply.role_list.Add(new ProtoGateRole { role_id = role.Id, name = role.Name, level = role.Level, sex = role.Sex, career = role.Career });
        // A client learns from the addresses that there is a world; all of it is here.
        if (world.IsOpen)
            reply.scene_addrs.Add(new ProtoSceneAddress { scene_id = 1 });
        // Another game may have removed him since this one heard of him.
        var isThere = roles.Any(role => role.Id == wish.role_id);
        Send(reply, isThere ? 0 : NoSuchHero);
        if (world.IsOpen && isThere)
            world.Travels.Enter(this, wish.role_id);
    }

    /// <summary>Words of the server's own, for him alone.</summary>
    /// <param name="isToConfirm">They stand there until he has read them.</param>
    public void Say(string words, bool isToConfirm = false) => Send(new Proto80200007 { content = words, type = isToConfirm ? 1 : 0 });

    public void Send(ProtoMessage message, int error = 0) => Send(Frames.Of(message, error));

    public void Send(byte[] frame)
    {
        if (Interlocked.Add(ref _waitingBytes, frame.Length) > MostWaitingBytes || !_outgoing.Writer.TryWrite(frame))
            stream.Dispose();
    }
}
