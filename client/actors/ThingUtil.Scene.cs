/*
 * Fills the world from the map's configuration: initSceneConfigObject reads the record of the
 * current scene and passes its lists to steps that build data objects and hand them to the add
 * methods. NPCs use their configured id; exits, effects, safe area marks and jump points get
 * theirs from a base number plus a counter, which keeps them apart in the map. The mark of a tap
 * is made on demand instead and then reused under one fixed id.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>What a map brings with it: music, people, exits, jumps, effects, walls and the marks of safe areas.</summary>
public sealed partial class ThingUtil
{
    public void initSceneConfigObject()
    {
        // PlayerData must already hold the id of the new scene, and that id must have a map
        // record.
        var map = MapConfigData.getConfigData(PlayerData.getInstance().data.scene_id);
        genrateSound(map.music);
        initNpcs(map.npcs);
        initExits(map.exits);
        initJumpPoints(map.jumpList);
        initSceneEffect(map.sceneEffects);
        foreach (var wall in map.wallList)
            addWall(wall);
        initSafeEffect(map.safeAreaList);
    }

    private static void genrateSound(string music)
    {
        if (music.Length == 0)
        {
            AudioManager.allMusicDownTo(0, 1, false, true);
            return;
        }
        AudioManager.play(music);
        AudioManager.allMusicDownTo(0, 1, false, false);
        AudioManager.allMusicDownTo(1, 1, false, true);
    }

    private void initNpcs(List<NpcSceneConfigData> npcs)
    {
        foreach (var npc in npcs)
        {
            // noShadow and noTurn are negative in the configuration, so they are turned round
            // here: noShadow 0 gives showShadow true, noTurn 1 gives talkFaceTarget false.
            addNpc(new MonsterData(npc.id, npc.id)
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

    private void initExits(List<ExitsSceneConfigData> exits)
    {
        for (var i = 0; i < exits.Count; i++)
        {
            var exit = exits[i];
            // The index becomes part of the id: the third exit has index 2 and gets 50002.
            addExit(createExitData(
                i, exit.targetScene, exit.effectFile, exit.effectName, exit.posX, exit.posY, exit.posZ, exit.targetPosX, exit.targetPosY, exit.targetPosZ, exit.r));
        }
    }

    public ExitData createExitData(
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

    private void initJumpPoints(List<JumpPoint> jumps)
    {
        // Place draws from this counter for starts and middles alike. A first jump with two middle
        // points uses 80001 to 80003, and the next begins at 80004.
        var id = FirstJump;
        // Where several begin or land, one body is enough.
        var marked = new List<Vector3>();
        foreach (var jump in jumps)
        {
            var start = Place(new JumpData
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
            // IsNew is asked before hideStart and so notes the place even when no body is shown
            // there; whatever comes later at the same point shows none either.
            start.showBody = IsNew(start) && !jump.hideStart;
            addJump(start);
            foreach (var point in jump.midPoints)
            {
                var middle = Place(new JumpData { isMidPoint = true }, point);
                middle.showBody = IsNew(middle) && !jump.hideMid;
                addJump(middle);
            }
        }

        JumpData Place(JumpData data, Vector3 point)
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

        bool IsNew(JumpData data)
        {
            // Reads the position that Place has written, so it must run afterwards. Only exactly
            // equal coordinates count as the same place.
            var point = new Vector3(data.px, data.py, data.pz);
            if (marked.Contains(point))
                return false;
            marked.Add(point);
            return true;
        }
    }

    // ---- effects

    private void initSceneEffect(List<EffectSceneConfigData> effects)
    {
        for (var i = 0; i < effects.Count; i++)
        {
            var effect = effects[i];
            addSceneEffect(new SceneEffectData
            {
                kind = AnKind.SCENE_EFFECT,
                roleId = FirstSceneEffect + i,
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
    private void initSafeEffect(List<SafeAreaData> areas)
    {
        // Runs on through all areas, so that no two marks share an id; the first mark gets 70001.
        var number = 1;
        foreach (var area in areas)
        {
            // Also keeps zero from the divisions by effectNum in the two point methods.
            if (area.effectNum < 1)
                continue;
            foreach (var point in area.isCircular ? PointsOnCircle(area) : PointsOnEdges(area))
                addSafeAreaEff(number++, point);
        }
    }

    private static IEnumerable<Vector3> PointsOnCircle(SafeAreaData area)
    {
        for (var i = 0; i < area.effectNum; i++)
        {
            // Starts at the positive z side and goes round in equal parts: with effectNum 4 and
            // radius 10 the offsets are about (0, 0, 10), (10, 0, 0), (0, 0, -10) and (-10, 0, 0).
            var (sin, cos) = Math.SinCos(Math.Tau * i / area.effectNum);
            yield return area.center + (new Vector3((float)sin, 0, (float)cos) * area.radius);
        }
    }

    private static IEnumerable<Vector3> PointsOnEdges(SafeAreaData area)
    {
        var step = area.distance / area.effectNum;
        var corners = area.vertexList;
        for (var i = 0; i < corners.Count; i++)
        {
            // Index 0 pairs the last corner with the first, which closes the outline: with four
            // corners (0 + 4 - 1) % 4 is 3.
            var (from, to) = (corners[(i + corners.Count - 1) % corners.Count], corners[i]);
            // Fits a whole number of marks to the edge: distance 40 and effectNum 8 give a step of
            // 5, so an edge of 12 has 2.4 steps and gets 2 marks, at its start and its middle.
            // Even a short edge gets one. The end corner is left out, as the next edge begins
            // there.
            var count = Math.Max(1, (int)MathF.Round(Vector3.Distance(from, to) / step));
            for (var mark = 0; mark < count; mark++)
                yield return Vector3.Lerp(from, to, (float)mark / count);
        }
    }

    public SceneEffect addSafeAreaEff(int idx, Vector3 pos) => addSceneEffect(new SceneEffectData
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
    [Unscripted]
    public void showMouseClickEffect(float px, float py, float pz)
    {
        // No mark is set while the own role is in the state that lockControl begins.
        if (getRole()?.ac.isDoingAction(AnConst.STATE_CHANGE_MAP) == true)
            return;
        var marker = getThingById(MouseClickData.MOUSE_EFFECT_ID);
        if (marker == null)
        {
            marker = addMouseEffect(new MouseClickData { roleId = MouseClickData.MOUSE_EFFECT_ID, kind = AnKind.MOUSE_EFFECT, mustShow = true, canBeClick = false });
        }
        else
        {
            SetActive(marker, false);
            SetActive(marker, true);
        }
        marker.setPosPoint(px, py, pz, true);
    }
}
