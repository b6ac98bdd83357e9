/*
 * Binds command numbers of the scripts to settings and actions of the map. The constructor
 * registers them all, and each handler looks up the shared Scene3DControl when it runs, so that
 * nothing is kept here. Do takes a value, Answer takes one and returns a result, and Ask only
 * returns.
 */
using Engine;

namespace Client;

/// <summary>Commands for the map and the ways on it.</summary>
internal sealed class WorldCommands : ScriptCommands
{
    public WorldCommands()
    {
        Do(1, static value => Scene3DControl.getInstance().sceneTextLoadDlay = value.Float);
        Answer(2, static value => Scene3DControl.getInstance().findGameObject(value.Text));
        Do(3, static value => Scene3DControl.getInstance().intervalDist = value.Int);
        Do(4, static value => Scene3DControl.getInstance().intervalMaxCount = value.Int);
        Do(5, static value => Scene3DControl.getInstance().closestOffsetH = value.Int);
        Do(7, static value => NavMesh.findMaxCount = value.Int);
        Do(15, static value => Scene3DControl.getInstance().changeMpt(value.Text));
        // The first call makes the world and ignores the value; later ones set up the camera anew,
        // but only for "0". Current is set before init runs, so code called from init can already
        // find it.
        Do(126, static value =>
        {
            if (GameWorld.Current == null)
                (GameWorld.Current = new GameWorld()).init();
            else if (value.TextOrNull == "0")
                GameWorld.Current.initCamera();
        });
        Do(220, static value => Scene3DControl.getInstance().mapKeepTime = value.Int);
        Do(221, static value => Scene3DControl.getInstance().loadMinTime = value.Float);

        Ask(30, static () => Scene3DControl.getInstance().scene_mpt);
    }
}
