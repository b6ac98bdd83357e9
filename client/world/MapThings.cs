/*
 * Fills a freshly loaded map from its configuration and marks where the player taps. GameWorld
 * calls Place once the own role is put down; it reads the entry for the current scene and turns
 * each list into data objects, which Newcomers makes into things. Exits, jumps, effects and safe
 * area marks get their ids by counting from a base. The things of the last map are cleared before
 * a scene loads, so the same ids serve again. MarkTap stands apart and reuses one mark with a
 * fixed id.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>What a map brings with it: music, people, exits, jumps, effects, walls and the marks of safe areas.</summary>
internal static class MapThings
{
    /// <summary>
    /// The bases keep the kinds apart as long as none outgrows its gap: 10000 exits fit between
    /// 50000 and the warnings of Newcomers, which begin at 60000.
    /// </summary>
    private const long FirstExit = 50000;
    private const long FirstSafeArea = 70000;
    private const long FirstJump = 80001;

    public static void Place()
    {
        var map = MapConfigData.getConfigData(Hero.Data.scene_id);
        PlayMusic(map.music);
        PlaceNpcs(map.npcs);
        PlaceExits(map.exits);
        PlaceJumps(map.jumpList);
        PlaceEffects(map.sceneEffects);
        foreach (var wall in map.wallList)
            Newcomers.Wall(wall);
        MarkSafeAreas(map.safeAreaList);
    }

    private static void PlayMusic(string music)
    {
        // With no music named, no track is started and the method ends after the one call.
        if (music.Length == 0)
        {
            AudioManager.allMusicDownTo(0, 1, false, true);
            return;
        }
        AudioManager.play(music);
        AudioManager.allMusicDownTo(0, 1, false, false);
        AudioManager.allMusicDownTo(1, 1, false, true);
    }

    private static void PlaceNpcs(List<NpcSceneConfigData> npcs)
    {
        foreach (var npc in npcs)
        {
            // The configuration's flags are numbers with different tests: noShadow 0 gives a
            // shadow, mustShow 1 or more forces showing, and noTurn stops the turning at exactly
            // 1, so 2 still turns.
            Newcomers.Npc(new MonsterData(npc.id, npc.id)
            {
                kind = AnKind.NPC,
                hp = 1,
                maxHp = 1,
                px = npc.posX,
                py = npc.posY,
                pz = npc.posZ,
                dir = npc.dir,
                showShadow = npc.noShadow < 1,
                mustShow = npc.mustShow > 0,
                talkFaceTarget = npc.noTurn != 1,
            });
        }
    }

    private static void PlaceExits(List<ExitsSceneConfigData> exits)
    {
        for (var i = 0; i < exits.Count; i++)
        {
            var exit = exits[i];
            Newcomers.Exit(ExitOf(
                i, exit.targetScene, exit.effectFile, exit.effectName, exit.posX, exit.posY, exit.posZ, exit.targetPosX, exit.targetPosY, exit.targetPosZ, exit.r));
        }
    }

    /// <summary>
    /// Builds an exit whose id is the base plus idx, so idx 3 gives 50003. A caller that adds exits
    /// of its own needs an idx beyond those of the map, or two exits share an id.
    /// </summary>
    public static ExitData ExitOf(
        int idx, int targetScene, string effectFile, string effectName, int posX, int posY, int posZ, int targetPosX, int targetPosY, int targetPosZ, float r) => new()
        {
            kind = AnKind.EXIT,
            roleId = FirstExit + idx,
            targetScene = targetScene,
            effectFile = effectFile,
            effectName = effectName,
            px = posX,
            py = posY,
            pz = posZ,
            targetX = targetPosX,
            targetY = targetPosY,
            targetZ = targetPosZ,
            r = r,
            isShowName = false,
            showShadow = false,
            canBeClick = false,
        };

    // ---- jumps

    private static void PlaceJumps(List<JumpPoint> jumps)
    {
        // One counter serves starts and middles alike: a first jump with two middle points takes
        // 80001 to 80003, and the next one starts at 80004.
        var id = FirstJump;
        // Where several begin or land, one body is enough.
        var marked = new List<Vector3>();
        foreach (var jump in jumps)
        {
            var start = PlaceAt(new JumpData
            {
                targetX = jump.targetX,
                targetY = jump.targetY,
                targetZ = jump.targetZ,
                radius = jump.r,
                midPoints = jump.midPoints,
                actingId = jump.actingId,
                rectAngle = jump.rectAngle,
                rectWidth = jump.rectWidth,
                rectHeight = jump.rectHeight,
            }, new Vector3(jump.posX, jump.posY, jump.posZ));
            // IsNew comes first because it also records the point. A hidden start therefore claims
            // its place too, and a later jump from there shows no body.
            start.showBody = IsNew(start) && !jump.hideStart;
            Newcomers.Jump(start);
            foreach (var point in jump.midPoints)
            {
                // Each middle point becomes a thing of its own, without target or radius; the
                // start keeps the whole list for the jump.
                var middle = PlaceAt(new JumpData { isMidPoint = true }, point);
                middle.showBody = IsNew(middle) && !jump.hideMid;
                Newcomers.Jump(middle);
            }
        }

        // Fills in what starts and middles have in common and uses up one id per call.
        JumpData PlaceAt(JumpData data, Vector3 point)
        {
            data.kind = AnKind.JUMP_POINT;
            data.roleId = id++;
            data.px = point.X;
            data.py = point.Y;
            data.pz = point.Z;
            data.isShowName = false;
            data.showShadow = false;
            data.canBeClick = false;
            return data;
        }

        // Answers true just once for a point and remembers it. Coordinates must be exactly equal
        // to count as the same place.
        bool IsNew(JumpData data)
        {
            var point = new Vector3(data.px, data.py, data.pz);
            if (marked.Contains(point))
                return false;
            marked.Add(point);
            return true;
        }
    }

    // ---- effects

    private static void PlaceEffects(List<EffectSceneConfigData> effects)
    {
        for (var i = 0; i < effects.Count; i++)
        {
            var effect = effects[i];
            // The position in the list makes the id, so the order of the configuration decides
            // which effect gets which.
            Newcomers.Effect(new SceneEffectData
            {
                kind = AnKind.SCENE_EFFECT,
                roleId = SceneEffectData.FirstOfMap + i,
                px = effect.posX,
                py = effect.posY,
                pz = effect.posZ,
                rotX = effect.rotX,
                rotY = effect.rotY,
                rotZ = effect.rotZ,
                scaX = effect.scaX,
                scaY = effect.scaY,
                scaZ = effect.scaZ,
                effectFile = effect.effectFile,
                effectName = effect.effectName,
                canBeClick = false,
                showShadow = false,
            });
        }
    }

    /// <summary>Marks the border of each safe area.</summary>
    private static void MarkSafeAreas(List<SafeAreaData> areas)
    {
        // Runs on through all areas, so no two marks share an id; the first one is 70001.
        var number = 1;
        foreach (var area in areas)
        {
            // Also keeps a zero count away from the divisions in both methods below.
            if (area.effectNum < 1)
                continue;
            foreach (var point in area.isCircular ? PointsOnCircle(area) : PointsOnEdges(area))
                MarkSafeArea(number++, point);
        }
    }

    private static IEnumerable<Vector3> PointsOnCircle(SafeAreaData area)
    {
        for (var i = 0; i < area.effectNum; i++)
        {
            // Equal steps around the centre, beginning on the Z axis: with four marks, number 1 is
            // a quarter turn and lies at full radius along X.
            var (sin, cos) = Math.SinCos(Math.Tau * i / area.effectNum);
            yield return area.center + (new Vector3((float)sin, 0, (float)cos) * area.radius);
        }
    }

    private static IEnumerable<Vector3> PointsOnEdges(SafeAreaData area)
    {
        // The wanted gap between marks. With a distance of 100 and 10 effects it is 10, and an
        // edge of 34 then gets 3 marks, at 0, 1/3 and 2/3 of its length.
        var step = area.distance / area.effectNum;
        var corners = area.vertexList;
        for (var i = 0; i < corners.Count; i++)
        {
            // Pairs each corner with the one before it; for the first of four, (0 + 4 - 1) % 4 = 3
            // picks the last, which closes the outline.
            var (from, to) = (corners[(i + corners.Count - 1) % corners.Count], corners[i]);
            // At least one, so that an edge shorter than half a step still marks its first corner.
            var count = Math.Max(1, (int)MathF.Round(Vector3.Distance(from, to) / step));
            // The end of the edge is left out, since the following edge begins there and would
            // mark it twice.
            for (var mark = 0; mark < count; mark++)
                yield return Vector3.Lerp(from, to, (float)mark / count);
        }
    }

    public static SceneEffect MarkSafeArea(int idx, Vector3 pos) => Newcomers.Effect(new SceneEffectData
    {
        kind = AnKind.SCENE_EFFECT,
        roleId = FirstSafeArea + idx,
        px = pos.X,
        py = pos.Y,
        pz = pos.Z,
        effectFile = "safe_area",
        effectName = "safe_area",
        canBeClick = false,
        showShadow = false,
    });

    /// <summary>Marks where the player has tapped; there is one mark, which begins anew.</summary>
    public static void MarkTap(float px, float py, float pz)
    {
        // No mark while the own role is changing maps. Without an own role the comparison is false
        // and the mark is set.
        if (RolePlayer.Own?.ac.isDoingAction(AnConst.STATE_CHANGE_MAP) == true)
            return;
        var marker = Things.Find(MouseClickData.MOUSE_EFFECT_ID);
        if (marker == null)
        {
            marker = Newcomers.TapMark(new MouseClickData { roleId = MouseClickData.MOUSE_EFFECT_ID, kind = AnKind.MOUSE_EFFECT, mustShow = true, canBeClick = false });
        }
        else
        {
            // Hiding and then showing is what makes the existing mark begin anew.
            HiddenThings.Show(marker, false);
            HiddenThings.Show(marker, true);
        }
        // Needed for a new mark as well, because its data carries no place.
        marker.setPosPoint(px, py, pz, true);
    }
}
