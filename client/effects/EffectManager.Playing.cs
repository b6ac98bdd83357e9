/*
 * Turns one request from the queue into effects that play. playCollectedEffect calls
 * _playActionEffect, which reads the row and, by its type, plays one effect at once, puts one or
 * several into delayList, or stretches one from the owner to the target, and then does the same
 * for the row's sub_ids. createSkillEffect makes the object and enters it in showingList, for this
 * code and for onDelayEffect alike, and its caller must then play it. Places are handled in map
 * units here, so points in engine units are first multiplied by MAP_RATE_MUL.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>What the row of an effect makes of a request: one effect, several, or a line to the target.</summary>
public sealed partial class EffectManager
{
    /// <summary>
    /// Values of row.type; with any other value the row shows nothing itself, but its sub_ids are
    /// still played.
    /// </summary>
    private const int Single = 0;
    private const int Scattered = 1;
    private const int GroundLine = 2;
    private const int BoneLine = 3;

    private const int AtOwner = 0;
    private const int AtRoot = 3;

    /// <summary>
    /// In map units, above the owner's point, for a line whose row names no bone or one that the
    /// model lacks.
    /// </summary>
    private const float HeightWithoutBone = 500;

    /// <summary>
    /// The queue passes true for isCheckSub and the call for sub_ids passes false, so only one
    /// level is followed and rows that name each other cannot loop.
    /// </summary>
    private void _playActionEffect(IEffectOwner self, string eid, Vector3 place, IEffectOwner? target, bool isCheckSub)
    {
        if (EffectConfigData.getEffectConfig(eid) is not { } row)
            return;
        // Runs before the type is looked at, so a running effect is reset even if no case below
        // plays it again; it then counts as finished.
        var running = row.onlyType == 1 ? TakeRunning(self, eid) : null;
        var raise = new Vector3(0, row.offsetPos?.Y ?? 0, 0);
        switch (row.type)
        {
            // Has to stand before the plain Single case, which would otherwise take delayed rows
            // too.
            case Single when row.delayTime != 0:
                addDelayEffect(new DelayEffect(self, eid, row, row.delayTime, place + raise, target, row.mirror_y == 1));
                break;
            case Single:
                // The root may be used without a test because playCollectedEffect has checked that
                // it exists.
                var start = row.pos_type switch
                {
                    AtOwner => self.currentShowPoint * Direction2D.MAP_RATE_MUL,
                    AtRoot => self.root!.Position * Direction2D.MAP_RATE_MUL,
                    _ => place,
                };
                (running ?? createSkillEffect(eid, row)).play(self, target, new VecData(start + raise), new VecData(0, 0, row.mirror_y == 1 ? 180 : 0, 1), null);
                break;
            case Scattered:
                Scatter(self, eid, row, raise);
                break;
            case GroundLine when target != null:
                var (from, to) = (self.currentShowPoint * Direction2D.MAP_RATE_MUL, target.currentPoint);
                // The middle between both: from X 0 to X 400 gives 200. The height stays the
                // caller's, and sub_ids get this changed place as well.
                place = new Vector3((from.X + to.X) / 2, place.Y, (from.Z + to.Z) / 2);
                var length = Vector3.Distance(self.currentPoint, to);
                PlayLine(place + raise, new Vector3(from.X - to.X, 0, from.Z - to.Z), length);
                break;
            case BoneLine when target != null && self.avatar.Exists():
                var bone = row.hangPath.Length > 0 ? ContainerUtil.findBoneTransform(self.avatar, row.hangPath) : null;
                var begin = bone != null ? bone.Position * Direction2D.MAP_RATE_MUL : self.currentPoint + new Vector3(0, HeightWithoutBone, 0);
                // The raise lifts only the far end; the line still begins exactly at the bone.
                var way = target.currentPoint + raise - begin;
                PlayLine(begin, way, way.Length());
                break;
        }
        if (!isCheckSub)
            return;
        foreach (var other in row.sub_ids)
            _playActionEffect(self, other, place, target, isCheckSub: false);

        void PlayLine(Vector3 at, Vector3 along, float length)
        {
            // Only the Z axis is stretched: length 900, offset Z 100 and base_len 400 give 2. A
            // base_len of 0 keeps the model's own length and avoids dividing by zero.
            var stretch = row.base_len == 0 ? 1 : (length - (row.offsetPos?.Z ?? 0)) / row.base_len;
            (running ?? createSkillEffect(eid, row)).play(self, target, new VecData(at), new VecData(Rotation.Look(along)), new VecData(1, 1, stretch, 1));
        }
    }

    private void Scatter(IEffectOwner self, string eid, EffectConfigData row, Vector3 raise)
    {
        for (var i = 0; i < row.num; i++)
        {
            // Next leaves out its upper bound, so a range of 200 gives whole numbers from -200 to
            // 199 on each axis, a square around the owner.
            var aside = new Vector3(Random.Shared.Next(-row.range, row.range), 0, Random.Shared.Next(-row.range, row.range));
            // Even the first copy goes through delayList: an interval of 0.5 gives waits of 0, 0.5
            // and 1 seconds.
            addDelayEffect(new DelayEffect(self, eid, row, row.interval * i, (self.currentShowPoint * Direction2D.MAP_RATE_MUL) + aside + raise, null, false));
        }
    }

    /// <summary>The one that this owner has already, ready to begin anew. One that waits for its time goes.</summary>
    private BaseEffect? TakeRunning(IEffectOwner self, string eid)
    {
        var running = showingList.Find(effect => effect.eId == eid && effect.player == self && !effect.canDispose());
        // From here on canDispose is true until play is called again, so the caller must do that
        // before the next check.
        running?.resetStatus();
        delayList.RemoveAll(waiting => waiting.Player == self && waiting.Eid == eid);
        return running;
    }

    private BaseEffect createSkillEffect(string eid, EffectConfigData row)
    {
        // inLua is asked first, so a scripted row becomes a LuaEffect whatever its moveType.
        BaseEffect effect = row.inLua == 1 ? new LuaEffect(eid, row, AskTable(eid))
            : row.moveType < 1 ? new SkillEffect(eid, row)
            : new FollowEffect(eid, row);
        addShowingEffect(effect);
        return effect;
    }

    /// <summary>
    /// Null if the table or its function is missing. The two handles are disposed here, but the
    /// made table is passed on to the LuaEffect.
    /// </summary>
    private static LuaTable? AskTable(string eid)
    {
        using var maker = Scripts.Table("Lua_EffectMananger");
        using var create = maker?.Get<LuaFunction>("createEffect");
        LuaTable? made = null;
        if (create != null)
            Guard.Call(() => made = create.Call<LuaTable>(eid), "createEffect");
        return made;
    }
}
