using System.Numerics;
using Engine;

namespace Client;

/// <summary>Tells a fog material where its object is and how large. Players see it only at the highest quality.</summary>
public sealed class WaterFog : Component
{
    public MeshRenderer? waterFogObj { get; set; }

    public Material? FogMaterial { get; set; }

    public float scaleFactor { get; set; } = 1;

    protected override void Switched(bool on)
    {
        if (!on)
            return;
        waterFogObj = Object.Get<MeshRenderer>();
        if (waterFogObj == null)
            Log.Error("Volume Fog Object must have a MeshRenderer Component!");
        // The fog ends where solid things begin.
        if (Camera.Main is { } camera)
            camera.RendersDepth = true;
        if (waterFogObj != null)
            waterFogObj.SharedMaterials = [FogMaterial];
    }

    protected override void Frame()
    {
        if (waterFogObj != null)
            waterFogObj.Visible = Quality.IsFinest;
        var scale = Object.WorldScale;
        waterFogObj?.Materials.FirstOrDefault()?.Set("FogParam", new Vector4(Object.Position, (scale.X + scale.Y + scale.Z) / 6 * scaleFactor));
    }
}
