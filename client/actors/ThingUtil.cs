using System.Numerics;
using Engine;

namespace Client;

/// <summary>All things that stand in the world, by their ids.</summary>
public sealed class ThingUtil
{
    /// <summary>Kinds of clearing away: the end of the game, and a change of scenes, which the own role survives.</summary>
    public const int Teardown = 0;
    public const int SceneChanges = 1;

    public static readonly ThingUtil instance = new();

    [NotBuilt] public ThingPlayer? getThingById(long id) => NotBuilt.Answer<ThingPlayer?>(null);

    [NotBuilt] public bool isThingExists(long id) => NotBuilt.Answer(false);

    [NotBuilt] public RolePlayer? getRole() => NotBuilt.Answer<RolePlayer?>(null);

    [NotBuilt] public ThingPlayer? onMouseDown(Vector2 position) => NotBuilt.Answer<ThingPlayer?>(null);

    [NotBuilt] public void add(ThingPlayer thing) => NotBuilt.Note();

    [NotBuilt] public void removeAll(int removeType) => NotBuilt.Note();

    [NotBuilt] public void updateNameState() => NotBuilt.Note();

    [NotBuilt] public void initSceneConfigObject() => NotBuilt.Note();

    [NotBuilt] public void showMouseClickEffect(float px, float py, float pz) => NotBuilt.Note();
}
