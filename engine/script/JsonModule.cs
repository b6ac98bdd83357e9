using System.Buffers;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Engine;

/// <summary>
/// The modules "cjson", which raises its errors, and "cjson.safe", which gives nil and the message. A table whose keys are 1, 2, 3
/// … is an array; with gaps it is one as long as they are few.
/// </summary>
public static unsafe class JsonModule
{
    private const string Finish = """
        module.null = null
        module._NAME, module._VERSION = "cjson", "2.1.0"
        function module.new() return module end
        """;

    private const string FinishSafe = """
        local plain = require "cjson"
        for key, value in pairs(plain) do module[key] = value end
        local function safe(f)
            return function(...)
                local fine, result = pcall(f, ...)
                if fine then return result end
                return nil, result
            end
        end
        module.encode, module.decode = safe(plain.encode), safe(plain.decode)
        """;

    // What the scripts can set, for the process.
    private static int _encodeDepth = 1000;
    private static int _decodeDepth = 1000;
    private static int _precision = 14;
    private static bool _convertsSparse;
    private static int _sparseRatio = 2;
    private static int _sparseSafe = 10;
    private static bool _allowsInvalidNumbers;

    public static void Preload(LuaState state)
    {
        state.Preload("cjson",
        [
            new("encode", ScriptMemberKind.StaticMethod, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&Encode),
            new("decode", ScriptMemberKind.StaticMethod, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&Decode),
            new("encode_max_depth", ScriptMemberKind.StaticMethod, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&EncodeDepth),
            new("decode_max_depth", ScriptMemberKind.StaticMethod, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&DecodeDepth),
            new("encode_number_precision", ScriptMemberKind.StaticMethod, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&Precision),
            new("encode_sparse_array", ScriptMemberKind.StaticMethod, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&Sparse),
            new("encode_invalid_numbers", ScriptMemberKind.StaticMethod, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&InvalidNumbers),
            new("decode_invalid_numbers", ScriptMemberKind.StaticMethod, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&InvalidNumbers),
            new("encode_keep_buffer", ScriptMemberKind.StaticMethod, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&KeepBuffer),
        ], Finish);
        state.Preload("cjson.safe", [], FinishSafe);
    }

    // ---- encoding

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Encode(nint lua)
    {
        var call = new LuaCall(lua);
        try
        {
            var text = new ArrayBufferWriter<byte>();
            using (var writer = new Utf8JsonWriter(text, new JsonWriterOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, MaxDepth = int.MaxValue }))
                Write(writer, call.Any(1), 1);
            return call.Give(text.WrittenSpan.ToArray());
        }
        catch (Exception problem)
        {
            return call.Fail(problem);
        }
    }

    private static void Write(Utf8JsonWriter writer, object? value, int depth)
    {
        switch (value)
        {
            case null:
                writer.WriteNullValue();
                break;
            case bool truth:
                writer.WriteBooleanValue(truth);
                break;
            case string text:
                writer.WriteStringValue(text);
                break;
            case long whole:
                writer.WriteNumberValue(whole);
                break;
            case double number:
                WriteNumber(writer, number);
                break;
            case LuaTable table:
                if (depth > _encodeDepth)
                    throw new InvalidOperationException($"Cannot serialise, excessive depth ({depth})");
                WriteTable(writer, table.ToPairs(), depth + 1);
                table.Release();
                break;
            default:
                (value as LuaReference)?.Release();
                throw new InvalidOperationException($"Cannot serialise {(value is LuaFunction ? "function" : "userdata")}: type not supported");
        }
    }

    private static void WriteNumber(Utf8JsonWriter writer, double number)
    {
        if (!double.IsFinite(number))
        {
            if (!_allowsInvalidNumbers)
                throw new InvalidOperationException("Cannot serialise number: must not be NaN or Inf");
            writer.WriteRawValue(double.IsNaN(number) ? "nan" : number > 0 ? "inf" : "-inf", skipInputValidation: true);
        }
        else
        {
            // Whole numbers keep all their digits: ids are longer than the precision of fractions.
            writer.WriteRawValue(number == Math.Truncate(number) && Math.Abs(number) < 1e18
                ? LuaText.OfNumber(number)
                : number.ToString($"G{_precision}", CultureInfo.InvariantCulture));
        }
    }

    private static void WriteTable(Utf8JsonWriter writer, List<KeyValuePair<object, object?>> pairs, int depth)
    {
        if (ArrayLength(pairs) is { } length)
        {
            var items = new object?[length];
            foreach (var (key, value) in pairs)
                items[(int)(double)key - 1] = value;
            writer.WriteStartArray();
            foreach (var item in items)
                Write(writer, item, depth);
            writer.WriteEndArray();
            return;
        }
        writer.WriteStartObject();
        foreach (var (key, value) in pairs)
        {
            if (key is not (string or double or long))
                throw new InvalidOperationException("Cannot serialise: table key must be a number or string");
            writer.WritePropertyName(LuaText.Of(key));
            Write(writer, value, depth);
        }
        writer.WriteEndObject();
    }

    /// <summary>How long the array is that the table is; null for an object.</summary>
    private static int? ArrayLength(List<KeyValuePair<object, object?>> pairs)
    {
        if (pairs.Count == 0)
            return null;
        var highest = 0d;
        foreach (var (key, _) in pairs)
        {
            if (key is not double number || number < 1 || number != Math.Truncate(number))
                return null;
            highest = Math.Max(highest, number);
        }
        if (_sparseRatio <= 0 || highest <= _sparseSafe || highest <= (double)pairs.Count * _sparseRatio)
            return (int)highest;
        return _convertsSparse ? null : throw new InvalidOperationException("Cannot serialise table: excessively sparse array");
    }

    // ---- decoding

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Decode(nint lua)
    {
        var call = new LuaCall(lua);
        try
        {
            using var document = JsonDocument.Parse(call.Bytes(1) ?? [], new JsonDocumentOptions { MaxDepth = _decodeDepth });
            Push(lua, document.RootElement);
            return call.Gave(1);
        }
        catch (Exception problem)
        {
            return call.Fail(problem);
        }
    }

    private static void Push(nint lua, JsonElement value)
    {
        Lua.CheckStack(lua, 8);
        switch (value.ValueKind)
        {
            case JsonValueKind.Object:
                Lua.NewTable(lua, 0, 4);
                foreach (var member in value.EnumerateObject())
                {
                    Lua.PushText(lua, member.Name);
                    Push(lua, member.Value);
                    Lua.RawSet(lua, -3);
                }
                break;
            case JsonValueKind.Array:
                Lua.NewTable(lua, value.GetArrayLength(), 0);
                var place = 0;
                foreach (var item in value.EnumerateArray())
                {
                    Push(lua, item);
                    Lua.RawSetIndex(lua, -2, ++place);
                }
                break;
            case JsonValueKind.String:
                Lua.PushText(lua, value.GetString());
                break;
            case JsonValueKind.Number when value.TryGetInt64(out var whole):
                Lua.PushInteger(lua, whole);
                break;
            case JsonValueKind.Number:
                Lua.PushNumber(lua, value.GetDouble());
                break;
            case JsonValueKind.True or JsonValueKind.False:
                Lua.PushBoolean(lua, value.GetBoolean() ? 1 : 0);
                break;
            default:
                // The same value as module.null, since nil can't stand in a table.
                Lua.PushMark(lua, 0);
                break;
        }
    }

    // ---- settings: each gives its present value

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int EncodeDepth(nint lua) => Set(lua, ref _encodeDepth, 1);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int DecodeDepth(nint lua) => Set(lua, ref _decodeDepth, 1);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Precision(nint lua) => Set(lua, ref _precision, 1);

    private static int Set(nint lua, ref int setting, int least)
    {
        var call = new LuaCall(lua);
        if (call.IsNumber(1))
            setting = Math.Max(call.Int(1), least);
        return call.Give(setting);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Sparse(nint lua)
    {
        var call = new LuaCall(lua);
        if (call.IsBool(1))
            _convertsSparse = call.Bool(1);
        if (call.IsNumber(2))
            _sparseRatio = call.Int(2);
        if (call.IsNumber(3))
            _sparseSafe = call.Int(3);
        return call.GiveMany(_convertsSparse, _sparseRatio, _sparseSafe);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int InvalidNumbers(nint lua)
    {
        var call = new LuaCall(lua);
        if (call.IsBool(1))
            _allowsInvalidNumbers = call.Bool(1);
        return call.Give(_allowsInvalidNumbers);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int KeepBuffer(nint lua) => new LuaCall(lua).Give(true);
}
