using Engine;

namespace Client;

/// <summary>What others ask of the world without knowing all that it knows.</summary>
public interface IGameWorld
{
    Camera? main_camera { get; }

    void initCamera();

    void canceledJoystick();

    void dispose();
}
