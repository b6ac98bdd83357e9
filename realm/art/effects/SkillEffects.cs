/*
 * Maps the names of effects to the functions that build them. All hands out the table, and no
 * effect is built until a caller invokes an entry with the name for the new object. An entry is
 * the building method itself where a name is enough, and a static lambda where the method also
 * wants colours, sizes or flags.
 */
using Engine;

namespace Art;

/// <summary>The models of the table "effect", by name. Each lies in a file of that name.</summary>
public static class SkillEffects
{
    /// <summary>
    /// Each call makes a new dictionary, so a caller can change its own without touching another's.
    /// The key isn't handed on to the function: the caller passes the name. Entries are set through
    /// the indexer, so a key written twice doesn't throw, the later line wins. One method can serve
    /// several keys, as Bolt does with 1 for "mage_bolt" and 1.7 for "mage_bolt3".
    /// </summary>
    public static Dictionary<string, Func<string, SceneObject>> All() => new()
    {
        ["knight_slash1"] = static name => KnightEffects.Slash(name, -35, turnsBack: false),
        ["knight_slash2"] = static name => KnightEffects.Slash(name, 30, turnsBack: true),
        ["knight_slash3"] = KnightEffects.Cleave,
        ["knight_whirl"] = KnightEffects.Whirl,
        ["knight_rift"] = KnightEffects.Rift,
        ["knight_blades"] = KnightEffects.Blades,
        ["knight_judgement"] = KnightEffects.Judgement,

        ["mage_bolt"] = static name => MageEffects.Bolt(name, 1),
        ["mage_bolt3"] = static name => MageEffects.Bolt(name, 1.7f),
        ["mage_fireball"] = MageEffects.FireBall,
        ["mage_frost"] = MageEffects.Frost,
        ["mage_lightning"] = MageEffects.Lightning,
        ["mage_meteor"] = MageEffects.Meteor,
        ["mage_circle"] = MageEffects.SpellCircle,

        ["archer_arrow"] = static name => ArcherEffects.Arrow(name, isStrong: false),
        ["archer_arrow3"] = static name => ArcherEffects.Arrow(name, isStrong: true),
        ["archer_fan"] = ArcherEffects.Fan,
        ["archer_rain"] = ArcherEffects.Rain,
        ["archer_vine"] = ArcherEffects.Vine,
        ["archer_roots"] = ArcherEffects.Roots,
        ["archer_phoenix"] = ArcherEffects.Phoenix,

        ["hit"] = static name => CommonEffects.Hit(name, Color.Hex(0xffd060), Color.Hex(0xff8a20)),
        ["hit_fire"] = CommonEffects.FireHit,
        ["hit_magic"] = static name => CommonEffects.Hit(name, Color.Hex(0xe0b0ff), Color.Hex(0x9040f0)),
        ["hit_frost"] = CommonEffects.FrostHit,
        ["hit_arrow"] = static name => CommonEffects.Hit(name, Color.Hex(0xd8ff90), Color.Hex(0x58b040)),
        ["heal"] = CommonEffects.Heal,
        ["levelup"] = CommonEffects.LevelUp,
        ["appear"] = CommonEffects.Appear,
        ["death"] = CommonEffects.Death,
        ["revive"] = CommonEffects.Revive,
        ["jump"] = CommonEffects.Jump,
        ["rush"] = CommonEffects.Rush,
        ["jump_trail"] = CommonEffects.JumpTrail,
        ["treasure"] = CommonEffects.Treasure,

        ["claw"] = MonsterEffects.Claw,
        ["howl"] = MonsterEffects.Howl,
        ["spores"] = MonsterEffects.Spores,
        ["slam"] = MonsterEffects.Slam,
        ["fear"] = MonsterEffects.Fear,
        ["selected"] = CommonEffects.Selected,
        ["stunned"] = BuffEffects.Stunned,
        ["burning"] = BuffEffects.Burning,
        ["frozen"] = BuffEffects.Frozen,
        ["caught"] = BuffEffects.Caught,
    };
}
