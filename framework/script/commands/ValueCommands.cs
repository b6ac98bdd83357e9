/*
 * Gives scripts small helpers: type lookup, tick arithmetic, rectangle geometry, hashing, file
 * reading and access to the script host. The constructor registers them by number, and most are
 * one expression over the argument. Geometry commands build their points with Point from separate
 * number fields, while ReadFile turns its failures into nil. Window order and script delegates are
 * kept by LuaManager and LuaFunDelegateMamager, to which these commands only pass values on.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using Engine;
using Proto;

namespace Client;

/// <summary>Commands for small calculations, files, and what scripts set in the host of scripts.</summary>
internal sealed class ValueCommands : ScriptCommands
{
    public ValueCommands()
    {
        // The short name without namespace, such as "LuaTable". Nil has no type and gives nil.
        Answer(0, static value => value.Raw?.GetType().Name);
        // The name comes without a namespace: "LanUtil" is looked up as "Client.LanUtil" first and
        // as a Proto message type only after that. Where both exist, the one in Client wins.
        Answer(8, static value => FindType($"{nameof(Client)}.{value.Text}") ?? typeof(ProtoMessage).Assembly.GetType($"{nameof(Proto)}.{value.Text}"));
        Answer(22, static value => value.Bytes.Length);
        // A destroyed engine object can still be held by a script, so a test for nil alone would
        // not find it.
        Answer(23, static value => value.IsMissing || value.Raw is EngineObject { IsDestroyed: true });
        Answer(24, static value => value.ToLong.ToString(CultureInfo.InvariantCulture));
        Answer(25, static value => new TimeSpan(DateTime.Now.Ticks - value.ToLong).Duration().Milliseconds);
        Answer(26, static value => new TimeSpan(value["ticks1"].ToLong - value["ticks2"].ToLong).Duration().Milliseconds);
        // The corners go back in the same table that brought the input, as point1, point2 and so
        // on, which are the names that command 30 reads.
        Do(29, static value =>
        {
            var corners = MathUtil.getPointRectByAngle(Point(value, "center"), value["angle"].Float, value["width"].Float, value["height"].Float);
            for (var i = 0; i < corners.Length; i++)
                value.Table.Set($"point{i + 1}", corners[i]);
        });
        Answer(30, static value => MathUtil.isPointInRect(
            Point(value, "point"), value["point1"].Must<Vector2>(), value["point2"].Must<Vector2>(), value["point3"].Must<Vector2>(), value["point4"].Must<Vector2>()));
        Do(124, static _ => LuaManager.getInstance().setWaitBind());
        Answer(133, static value => value.ToLong);
        // Texts of scripts are bytes, and those that are no text elsewhere come as such.
        Answer(151, static value => EncryptUtil.convertToMd5(value.Raw as byte[] ?? Encoding.UTF8.GetBytes(value.Text)));
        // The text must fit the given format exactly, or ParseExact throws. The ticks go out as
        // text to keep all their digits.
        Answer(154, static value =>
            DateTime.ParseExact(value["timeStr"].Text, value["data_type"].Text, CultureInfo.CurrentCulture).Ticks.ToString(CultureInfo.InvariantCulture));
        Do(260, static value => LuaManager.getInstance().winOrderOutTime = value.Float);
        Do(261, static value => LuaManager.getInstance().winOrderDelTime = value.Float);
        Do(262, static _ => LuaManager.getInstance().clearWinOrder());
        Answer(263, static value => LuaManager.getInstance().isExistsLuaBuffer(value.Text));
        Answer(301, static value => new Rect(value["x"].Float, value["y"].Float, value["w"].Float, value["h"].Float), releases: true);
        Answer(305, ReadFile, releases: true);
        Do(500, static value => LuaFunDelegateMamager.addLuaFunDelegate(value.Table));
        Do(501, static value => LuaFunDelegateMamager.removeLuaFunDelegate(value.Table));
        Do(502, static value => LuaFunDelegateMamager.nullLuaFunDelegate(value.Table, null));

        Ask(162, static () => LuaManager.getInstance().isBind);
    }

    /// <summary>
    /// Scripts pass a point as three numbers: "center" is read from centerX, centerY and centerZ.
    /// </summary>
    private static Vector3 Point(ScriptValue table, string name) => new(table[name + "X"].Float, table[name + "Y"].Float, table[name + "Z"].Float);

    /// <summary>A whole file, or nil whatever goes wrong.</summary>
    private static object? ReadFile(ScriptValue value)
    {
        try
        {
            // Opening belongs inside the try, since a missing file or a number outside the enums
            // throws here. The using closes the file on every way out.
            using var file = new FileStream(value["url"].Text, (FileMode)value["mode"].Int, (FileAccess)value["access"].Int, (FileShare)value["share"].Int);
            var bytes = new byte[file.Length];
            // Fills the whole array or throws, so a file that shrinks meanwhile gives nil and not
            // a half-filled array. An empty file gives an empty array, not nil.
            file.ReadExactly(bytes);
            return bytes;
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            // The script cannot tell the causes apart. Only running out of memory passes the
            // filter and goes on to the caller.
            return null;
        }
    }
}
