namespace Client;

/// <summary>Describes a model that hangs on a character: what to load, where to hang it, what comes with it.</summary>
public interface IPlayerEqu
{
    /// <summary>The folder of the bundle; null for the usual one of its kind.</summary>
    string? getFloder();

    string? getModelFile();

    string? getModelId();

    string? getModelFile2();

    string? getModelId2();

    /// <summary>The bone; "base" is the owner's root.</summary>
    string? getNormalHangPoint(int career);

    string? getFightHangPoint(int career);

    bool shieldWeapon { get; }

    bool shieldMount { get; }

    bool shieldWing { get; }

    bool noJump { get; }

    bool noAngry { get; }

    List<int>? getJumpActs { get; }

    /// <summary>Effects that hang on the model itself.</summary>
    List<string>? exEffectList { get; }

    int putOnType { get; set; }
}
