using Engine;

namespace Client;

/// <summary>An effect that a table of the scripts places and moves: "setEid", "setAvatar", "initEffectPos", and "onEnterFrame" ten times a second.</summary>
public sealed class LuaEffect : BaseEffect
{
    private readonly LuaTable? luaTable;

    /// <param name="table">The effect owns it.</param>
    public LuaEffect(string eId, EffectConfigData config, LuaTable? table) : base(eId, config)
    {
        luaTable = table;
        luaTable.Invoke("setEid", eId);
    }

    private protected override bool canPlayEffect() => player is { } owner && owner.root.Exists();

    private protected override void initEffectPos(IEffectOwner startPlayer, IEffectOwner? targetPlayer, VecData pos, VecData? rot, VecData? scale)
    {
        luaTable.Invoke("setAvatar", avatar);
        luaTable.Invoke("initEffectPos", startPlayer, targetPlayer, pos, rot, scale, Config.offsetPos is { } offset ? new VecData(offset) : null);
    }

    public override void onEnterFrame()
    {
        if (avatar.Exists())
            luaTable.Invoke("onEnterFrame");
    }

    public override void disposeObject()
    {
        base.disposeObject();
        luaTable?.Release();
    }
}
