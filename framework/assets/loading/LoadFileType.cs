namespace Client;

/// <summary>What a loaded file becomes.</summary>
public static class LoadFileType
{
    public const int IMG = 1;

    /// <summary>A bundle of models, or of a scene.</summary>
    public const int ZEMI3D = 2;

    public const int TXT = 3;
    public const int LUA = 4;
    public const int JSON = 5;
    public const int ATLAS = 6;
    public const int AUDIO = 7;
    public const int FONT = 8;
    public const int BINARY = 10;
    public const int MAP = 11;
    public const int FILE_LIST = 12;
    public const int CONFIG_FILE = 13;
    public const int MPT = 14;
    public const int SHADER = 15;
    public const int MATS = 16;
    public const int ZIP = 17;

    internal static LoadParam CreateParam(int fileType) => fileType switch
    {
        IMG or MAP => new TextureLoadParam(),
        ZEMI3D => new BekLoadParam(),
        TXT or JSON => new JsonLoadParam(),
        LUA => new LuaPackLoadParam(),
        ATLAS => new AtlasLoadParam(),
        AUDIO => new AudioLoadParam(),
        FONT => new FontLoadParam(),
        BINARY => new BinrayLoadParam(),
        CONFIG_FILE => new ConfigLoadParam(),
        MPT => new MptLoadParam(),
        SHADER => new ShaderLoadParam(),
        MATS => new MaterialLoadParam(),
        ZIP => new ZipLoadParam(),
        _ => new LoadParam(),
    };
}
