/*
 * Answers null for the main camera, and its methods only log their names once through NotBuilt.
 */
using Engine;

namespace Client;

[NotBuilt]
public sealed class GameWorld
{
    [NotBuilt] public Camera? main_camera => NotBuilt.Answer<Camera?>(null);

    [NotBuilt] public void init() => NotBuilt.Note();

    [NotBuilt] public void initCamera() => NotBuilt.Note();

    [NotBuilt] public void dispose() => NotBuilt.Note();
}
