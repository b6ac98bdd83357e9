using System.Numerics;
using Engine;

namespace Client;

/// <summary>Where the camera shall be: around what, how far away, at which angles, and how fast it comes there. Angles in degrees.</summary>
public sealed class HC_DATA
{
    public SceneObject? lookAtTarget;
    public float minPanAngle;
    public float maxPanAngle;
    public float minTiltAngle;
    public float maxTiltAngle;
    public float minDistance;
    public float maxDistance;
    public float panAngle = 90;
    public float tiltAngle;
    public float distance;

    /// <summary>From the target's place, along its own axes.</summary>
    public Vector3 lookAtOffset;

    // Seconds of smoothing: while the player turns the camera, and when it returns by itself.
    public float distanceTimeOper;
    public float angleTimeOper;
    public float distanceTimeAuto;
    public float distanceTimeBack;
    public float angleTimeBack;

    public Vector3 lookAtPosition;
    public bool canChangeDistance;

    public HC_DATA() => SetDefaults();

    /// <summary>Target, pan and the leave to change the distance stay.</summary>
    internal void SetDefaults()
    {
        minPanAngle = -1000;
        maxPanAngle = 1000;
        minTiltAngle = maxTiltAngle = tiltAngle = 25;
        minDistance = maxDistance = distance = 29;
        lookAtOffset = Vector3.UnitY;
        distanceTimeOper = 0.1f;
        angleTimeOper = 0.1f;
        distanceTimeAuto = 0.7f;
        distanceTimeBack = 1;
        angleTimeBack = 1;
        lookAtPosition = Vector3.Zero;
    }

    internal HC_DATA Copy() => (HC_DATA)MemberwiseClone();
}
