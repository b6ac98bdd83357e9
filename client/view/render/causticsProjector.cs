using Engine;

namespace Client;

/// <summary>The moving light on the ground under water: pictures that follow each other in a projector. Players see it only at the highest quality.</summary>
public sealed class causticsProjector : Component
{
    public Texture?[] images { get; set; } = [];

    /// <summary>Seconds for each picture.</summary>
    public float Delay { get; set; }

    public int curImage { get; set; }

    public float curTime { get; set; }

    public Projector? p { get; set; }

    /// <summary>Changes of the following values show at once.</summary>
    public bool setParameters { get; set; } = true;

    public float CausticIntensity { get; set; }

    /// <summary>Height of the water.</summary>
    public float HeightCut { get; set; }

    /// <summary>Height of its ground.</summary>
    public float UnderWaterCut { get; set; }

    public float CausticsSize { get; set; } = 0.33f;

    /// <summary>The next frame makes the material anew.</summary>
    public bool UpdateProjector { get; set; }

    protected override void Frame()
    {
        if (UpdateProjector)
        {
            UpdateProjector = false;
            if (p != null)
                p.Material = null;
            Log.Info("Projector updated !");
        }
        if (!p.Exists())
        {
            p = Object.Get<Projector>();
            return;
        }
        p.Enabled = Quality.IsFinest;
        var material = p.Material ??= MakeMaterial();
        if (material == null)
            return;
        if (setParameters)
        {
            material.Set("_HeightCut", HeightCut);
            material.Set("_UnderwaterCut", UnderWaterCut);
            material.Set("_CausticsScale", CausticsSize);
            material.Set("_CausticsIntensity", CausticIntensity);
        }
        curTime += Clock.FrameSeconds;
        if (Delay > curTime || images.Length == 0)
            return;
        curTime = 0;
        material.Set("_Caustic", images[curImage % images.Length]);
        curImage = (curImage + 1) % images.Length;
    }

    private Material? MakeMaterial()
    {
        if (ShaderMananger.getInstance().getShader("Tosk/Water Shader/Caustics") is not { } shader)
            return null;
        var material = new Material(shader) { Name = "Caustics Material" };
        material.Set("_Caustic", images.FirstOrDefault());
        material.Set("_CausticsScale", CausticsSize);
        material.Set("_CausticIntensity", CausticIntensity);
        material.Set("_CausticColor", Color.White);
        material.Set("_HeightCut", HeightCut);
        material.Set("_UnderwaterCut", UnderWaterCut);
        return material;
    }
}
