/*
 * Turns Lua values into JSON and JSON into Lua values, working directly on the Lua stack. Preload
 * registers two modules that run the same Lua text; that text keeps a settings table and has
 * NewEncoder and NewDecoder bind Encode and Decode to it, so a setting changed from Lua counts
 * from the next read. Encode walks the value recursively and collects bytes in one static buffer,
 * while Decode moves a forward-only reader and pushes values as it goes. PushText borrows the same
 * buffer for unescaping, so encoding and decoding must not overlap or run on two threads.
 */
using System.Buffers;
using System.Buffers.Text;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>
/// The modules "cjson", which raises its errors, and "cjson.safe", which gives nil and the message. A table whose keys are 1, 2, 3
/// … is an array; with gaps it is one as long as they are few. Whole numbers keep all their digits, for the sake of ids.
/// </summary>
public static unsafe class JsonModule
{
    // Each copy of the module has settings of its own; the places in their table are those of the enum below.
    private const string Finish = """
        local newEncoder, newDecoder = module.encoder, module.decoder
        local largest = 0x7fffffff

        local function build()
            local settings = { 1000, 14, false, false, 2, 10, 1000 }
            local json = { null = null, _NAME = "cjson", _VERSION = "2.1.0", new = build }
            json.encode, json.decode = newEncoder(settings), newDecoder(settings)

            local function set(place, value, least, most)
                if value == nil then
                    return settings[place]
                end
                local whole = math.tointeger(value)
                if not whole or whole < least or whole > most then
                    error(("expected a whole number from %d to %d"):format(least, most), 3)
                end
                settings[place] = whole
                return whole
            end
            local function switch(place, value)
                if value ~= nil then
                    settings[place] = value
                end
                return settings[place]
            end

            function json.encode_max_depth(depth)
                return (set(1, depth, 1, largest))
            end
            function json.encode_number_precision(digits)
                return (set(2, digits, 1, 16))
            end
            -- true writes them as they are, "null" as null.
            function json.encode_invalid_numbers(allow)
                return switch(3, allow)
            end
            function json.encode_sparse_array(convert, ratio, safe)
                return switch(4, convert), set(5, ratio, 0, largest), (set(6, safe, 0, largest))
            end
            function json.decode_max_depth(depth)
                return (set(7, depth, 1, largest))
            end
            -- They are never read, and the buffer is always kept.
            function json.decode_invalid_numbers()
                return false
            end
            function json.encode_keep_buffer()
                return true
            end

            for _, name in ipairs(isSafe and { "encode", "decode" } or {}) do
                local f = json[name]
                json[name] = function(value)
                    local fine, result = pcall(f, value)
                    if fine then
                        return result
                    end
                    return nil, result
                end
            end
            return json
        end
        module = build()
        """;

    /// <summary>
    /// The order has to match the list in build and the numbers given to set and switch there.
    /// SparseRatio, for example, is place 5, which starts as 2. A member put in the middle shifts
    /// the ones after it.
    /// </summary>
    private enum Setting
    {
        EncodeDepth = 1,
        Precision,
        InvalidNumbers,
        ConvertsSparse,
        SparseRatio,
        SparseSafe,
        DecodeDepth,
    }

    /// <summary>
    /// A reset keeps the memory, so later calls seldom allocate. Whoever uses it resets it first
    /// and hands the bytes to Lua before anyone else can write here.
    /// </summary>
    private static readonly ArrayBufferWriter<byte> Text = new();

    public static void Preload(LuaState state)
    {
        ScriptMember[] functions =
        [
            new("encoder", ScriptMemberKind.StaticMethod, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&NewEncoder),
            new("decoder", ScriptMemberKind.StaticMethod, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&NewDecoder),
        ];
        // The prefix declares the local that the Lua text reads to decide whether encode and
        // decode get wrapped in pcall. As build is also what the module offers as new, copies made
        // by a script behave like the module they came from.
        state.Preload("cjson", functions, "local isSafe = false " + Finish);
        state.Preload("cjson.safe", functions, "local isSafe = true " + Finish);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int NewEncoder(nint lua) => Bind(lua, &Encode);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int NewDecoder(nint lua) => Bind(lua, &Decode);

    /// <summary>The function with the settings that are its argument.</summary>
    private static int Bind(nint lua, delegate* unmanaged[Cdecl]<nint, int> function)
    {
        // Leaves exactly one value, whatever the caller passed, because PushFunction takes the top
        // value off the stack and ties it to the new function as its first upvalue.
        Lua.SetTop(lua, 1);
        Lua.PushFunction(lua, (nint)function, 1);
        return 1;
    }

    /// <summary>Puts a setting of the running function on the stack.</summary>
    private static void Push(nint lua, Setting setting) => Lua.RawGetIndex(lua, Lua.FirstUpvalue, (long)setting);

    /// <summary>
    /// Works only inside Encode or Decode, whose upvalue is the settings table. The cast loses
    /// nothing, as set lets no number above 0x7fffffff in. The stack is left as it was.
    /// </summary>
    private static int Get(nint lua, Setting setting)
    {
        Push(lua, setting);
        var value = (int)Lua.ToInteger(lua, -1, null);
        Lua.Pop(lua);
        return value;
    }

    // ---- encoding

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Encode(nint lua)
    {
        var call = new LuaCall(lua);
        try
        {
            // A call that failed halfway leaves its bytes behind, and they would otherwise stand
            // in front of this result.
            Text.ResetWrittenCount();
            // Brings the argument to the top, where Write looks for it. A call without arguments
            // gets nil here and so yields "null".
            Lua.SetTop(lua, 1);
            Write(lua, 1);
            Lua.PushBytes(lua, Text.WrittenSpan);
            return 1;
        }
        catch (Exception problem)
        {
            // An exception must not leave a function that native code has called, as that would
            // end the process. So whatever goes wrong below is caught and handed to Fail.
            return call.Fail(problem);
        }
    }

    /// <summary>Writes the value at the top of the stack.</summary>
    private static void Write(nint lua, int depth)
    {
        switch (Lua.TypeOf(lua, -1))
        {
            // The condition belongs to the light userdata alone: a null pointer stands for JSON
            // null, and one with another value ends in the error at the bottom.
            case Lua.Type.Nil:
            case Lua.Type.LightUserdata when Lua.ToUserdata(lua, -1) == null:
                Text.Write("null"u8);
                break;
            case Lua.Type.Boolean:
                Text.Write(Lua.ToBoolean(lua, -1) != 0 ? "true"u8 : "false"u8);
                break;
            case Lua.Type.Number:
                WriteNumber(lua, -1);
                break;
            case Lua.Type.String:
                WriteText(Lua.Bytes(lua, -1));
                break;
            case Lua.Type.Table:
                // The outermost table has depth 1, so a limit of 1000 refuses the 1001st level.
                // This also stops a table that contains itself.
                if (depth > Get(lua, Setting.EncodeDepth))
                    throw new InvalidOperationException($"Cannot serialise, excessive depth ({depth})");
                // Scripts may raise the depth limit very far. This throws an exception that can be
                // caught, where a real stack overflow would kill the process.
                RuntimeHelpers.EnsureSufficientExecutionStack();
                Lua.Reserve(lua, 8);
                if (ArrayLength(lua) is { } length)
                    WriteArray(lua, length, depth);
                else
                    WriteObject(lua, depth);
                break;
            case var type:
                throw new InvalidOperationException($"Cannot serialise {type.ToString().ToLowerInvariant()}: type not supported");
        }
    }

    /// <summary>How long the array is that the table at the top is; null for an object.</summary>
    private static long? ArrayLength(nint lua)
    {
        // Walks the keys once for the highest and the count. Keys 1 and 3 give 3 and 2: a gap, but
        // 3 is within the default safe length of 10, so it is an array of three.
        var (highest, items) = (0L, 0L);
        Lua.PushNil(lua);
        while (Lua.Next(lua, -2) != 0)
        {
            int isWhole;
            var key = Lua.ToInteger(lua, -2, &isWhole);
            // The conversion accepts the text "1" as well, so the type is checked too: a text key
            // makes the table an object.
            if (isWhole == 0 || key < 1 || Lua.TypeOf(lua, -2) != Lua.Type.Number)
            {
                Lua.Pop(lua, 2);
                return null;
            }
            (highest, items) = (Math.Max(highest, key), items + 1);
            // Takes only the value; the key has to stay, since Next continues from it.
            Lua.Pop(lua);
        }
        // An empty table can't tell which it is and is written as {}.
        if (items == 0)
            return null;
        var ratio = Get(lua, Setting.SparseRatio);
        // With ratio 2 and safe length 10, six items up to key 12 still pass, as 12 <= 6 * 2. Keys
        // 1 and 20 don't: 20 is above both 10 and 4. A ratio of 0 switches the test off.
        if (ratio <= 0 || highest <= Get(lua, Setting.SparseSafe) || highest <= items * ratio)
            return highest;
        Push(lua, Setting.ConvertsSparse);
        if (Lua.ToBoolean(lua, -1) == 0)
            throw new InvalidOperationException("Cannot serialise table: excessively sparse array");
        Lua.Pop(lua);
        // Converted, such a table becomes an object with its numbers as quoted names, such as
        // "20".
        return null;
    }

    /// <summary>
    /// The length is at least 1, since ArrayLength gives null for an empty table; the first item
    /// can therefore bring the opening bracket. Missing places are read as nil, so keys 1 and 3
    /// holding 5 and 7 give [5,null,7].
    /// </summary>
    private static void WriteArray(nint lua, long length, int depth)
    {
        for (var i = 1L; i <= length; i++)
        {
            Text.Write(i == 1 ? "["u8 : ","u8);
            Lua.RawGetIndex(lua, -1, i);
            Write(lua, depth + 1);
            Lua.Pop(lua);
        }
        Text.Write("]"u8);
    }

    private static void WriteObject(nint lua, int depth)
    {
        Text.Write("{"u8);
        var isFirst = true;
        Lua.PushNil(lua);
        while (Lua.Next(lua, -2) != 0)
        {
            if (!isFirst)
                Text.Write(","u8);
            isFirst = false;
            // The type decides before the bytes are fetched, because Lua turns a number into a
            // text in place when asked for its bytes. That would change the key under Next and
            // break the walk.
            switch (Lua.TypeOf(lua, -2))
            {
                case Lua.Type.String:
                    WriteText(Lua.Bytes(lua, -2));
                    break;
                case Lua.Type.Number:
                    Text.Write("\""u8);
                    WriteNumber(lua, -2);
                    Text.Write("\""u8);
                    break;
                default:
                    throw new InvalidOperationException("Cannot serialise table: table key must be a number or string");
            }
            Text.Write(":"u8);
            Write(lua, depth + 1);
            Lua.Pop(lua);
        }
        Text.Write("}"u8);
    }

    private static void WriteNumber(nint lua, int index)
    {
        if (Lua.IsInteger(lua, index) != 0)
        {
            // The smallest 64-bit number, -9223372036854775808, has 20 characters with its sign,
            // so the formatting always finds enough room.
            const int Longest = 20;
            Utf8Formatter.TryFormat(Lua.ToInteger(lua, index, null), Text.GetSpan(Longest), out var written);
            Text.Advance(written);
            return;
        }
        var number = Lua.ToNumber(lua, index, null);
        // Fractions, and whole floats from 2^63 up, are cut to the set precision: with 14 digits a
        // third becomes 0.33333333333333. The invariant culture keeps the decimal sign a point.
        var text = !double.IsFinite(number) ? InvalidNumber(lua, number)
            : number == Math.Truncate(number) && Math.Abs(number) < long.MaxValue ? LuaText.OfNumber(number)
            : number.ToString($"g{Get(lua, Setting.Precision)}", CultureInfo.InvariantCulture);
        Encoding.ASCII.GetBytes(text.AsSpan(), Text);
    }

    private static string InvalidNumber(nint lua, double number)
    {
        Push(lua, Setting.InvalidNumbers);
        // A text counts as true in Lua, so it has to be told apart first. Any text, not just
        // "null", selects null.
        var (isAllowed, isNull) = (Lua.ToBoolean(lua, -1) != 0, Lua.TypeOf(lua, -1) == Lua.Type.String);
        Lua.Pop(lua);
        return isNull ? "null"
            : !isAllowed ? throw new InvalidOperationException("Cannot serialise number: must not be NaN or Infinity")
            : double.IsNaN(number) ? "nan" : number > 0 ? "inf" : "-inf";
    }

    /// <summary>Bytes pass as they are, even when they are no text: the scripts may have cut a name in the middle of a letter.</summary>
    private static void WriteText(ReadOnlySpan<byte> text)
    {
        Text.Write("\""u8);
        while (text.IndexOfAny(Escaped) is var next and >= 0)
        {
            Text.Write(text[..next]);
            Text.Write(text[next] switch
            {
                (byte)'"' => "\\\""u8,
                (byte)'\\' => "\\\\"u8,
                (byte)'/' => "\\/"u8,
                (byte)'\b' => "\\b"u8,
                (byte)'\t' => "\\t"u8,
                (byte)'\n' => "\\n"u8,
                (byte)'\f' => "\\f"u8,
                (byte)'\r' => "\\r"u8,
                var other => Encoding.ASCII.GetBytes($"\\u{other:x4}"),
            });
            text = text[(next + 1)..];
        }
        Text.Write(text);
        Text.Write("\""u8);
    }

    private static readonly SearchValues<byte> Escaped =
        SearchValues.Create([.. Enumerable.Range(0, 32).Select(static code => (byte)code), (byte)'"', (byte)'\\', (byte)'/', 127]);

    // ---- decoding

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Decode(nint lua)
    {
        var call = new LuaCall(lua);
        try
        {
            if (!call.IsText(1))
                throw new ArgumentException("There is no text to decode.");
            // Reads the bytes where Lua keeps them, without a copy, so the argument must stay at
            // place 1 until the reader is done. Empty text makes the first Read throw.
            var reader = new Utf8JsonReader(Lua.Bytes(lua, 1), new JsonReaderOptions { MaxDepth = Get(lua, Setting.DecodeDepth) });
            reader.Read();
            Push(lua, ref reader);
            // Fails when something follows.
            reader.Read();
            return 1;
        }
        catch (Exception problem)
        {
            return call.Fail(problem);
        }
    }

    /// <summary>
    /// Expects the reader on the first token of a value, leaves it on the last one and adds one
    /// value to the stack. The reader is a struct: without ref, nested calls would advance a copy
    /// and the outer loop would read their tokens again.
    /// </summary>
    private static void Push(nint lua, ref Utf8JsonReader reader)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                Enter(lua);
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    PushText(lua, ref reader);
                    reader.Read();
                    Push(lua, ref reader);
                    // Takes name and value off, so that the table is on top again. When a name
                    // comes twice, the later value wins.
                    Lua.RawSet(lua, -3);
                }
                break;
            case JsonTokenType.StartArray:
                Enter(lua);
                for (var place = 1; reader.Read() && reader.TokenType != JsonTokenType.EndArray; place++)
                {
                    Push(lua, ref reader);
                    Lua.RawSetIndex(lua, -2, place);
                }
                break;
            case JsonTokenType.String:
                PushText(lua, ref reader);
                break;
            // Only plain digits that fit 64 bits become Lua integers. 3.0, 1e2 and
            // 9223372036854775808 arrive as floats.
            case JsonTokenType.Number when reader.TryGetInt64(out var whole):
                Lua.PushInteger(lua, whole);
                break;
            case JsonTokenType.Number:
                Lua.PushNumber(lua, reader.GetDouble());
                break;
            case JsonTokenType.True or JsonTokenType.False:
                Lua.PushBoolean(lua, reader.GetBoolean() ? 1 : 0);
                break;
            default:
                // The same value as module.null, since nil can't stand in a table.
                Lua.PushMark(lua, 0);
                break;
        }
    }

    private static void Enter(nint lua)
    {
        // The depth that scripts allow may exceed what this thread's stack can hold, so each level
        // checks first. The Lua stack needs room too, as every open level keeps its table there,
        // and an object its current name as well.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        Lua.Reserve(lua, 8);
        Lua.NewTable(lua, 0, 0);
    }

    private static void PushText(nint lua, ref Utf8JsonReader reader)
    {
        if (!reader.ValueIsEscaped)
        {
            Lua.PushBytes(lua, reader.ValueSpan);
            return;
        }
        Text.ResetWrittenCount();
        var space = Text.GetSpan(reader.ValueSpan.Length);
        Lua.PushBytes(lua, space[..reader.CopyString(space)]);
    }
}
