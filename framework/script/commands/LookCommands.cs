using System.Numerics;
using Engine;

namespace Client;

/// <summary>Commands for how finely the engine draws, and the light and air of the scene.</summary>
internal sealed class LookCommands : ScriptCommands
{
    public LookCommands()
    {
        Do(170, static value => Quality.AnisotropicFiltering = value.ToInt);
        Do(401, static value => Quality.ParticleRaycasts = value.Int);
        Do(402, static value => Quality.SoftVegetation = value.Bool);
        Do(403, static value => Quality.VerticalSync = value.Int);
        Do(404, static value => Quality.Smoothing = value.Int);
        Do(405, static value => Quality.UploadMilliseconds = value.Int);
        Do(406, static value => Quality.UploadMegabytes = value.Int);
        Do(407, static value => Quality.KeepsUploadBuffer = value.Bool);
        Do(408, static value => Quality.LiveReflections = value.Bool);
        Do(409, static value => Quality.BillboardsFaceCamera = value.Bool);
        Do(410, static value => Quality.ResolutionScale = value.Float);
        Do(412, static value => Quality.BonesPerVertex = value.Int);
        Do(413, static value => Quality.StreamsMipmaps = value.Bool);
        Do(414, static value => Quality.MipmapMegabytes = value.Float);
        Do(417, static value => Quality.StreamsForAllCameras = value.Bool);
        Do(418, static value => Quality.MipmapReads = value.Int);
        Do(419, static value => Quality.QueuedFrames = value.Int);
        Answer(420, static _ => Quality.LevelNames);
        Do(421, static value => Quality.SoftParticles = value.Bool);
        Answer(422, static _ => Quality.ColorSpace);
        Answer(423, static _ => Quality.ColorSpace);
        Do(424, static value => Quality.DroppedMipmaps = value.Int);
        Do(426, static value => Quality.PixelLights = value.Int);
        Do(427, static value => Quality.Shadows = value.Int);
        Do(428, static value => Quality.CoarsestDetail = value.Int);
        Do(429, static value => Quality.ShadowCascades = value.Int);
        Do(430, static value => Quality.ShadowDistance = value.Float);
        Do(431, static value => Quality.ShadowProjection = value.Int);
        Do(432, static value => Quality.ShadowMask = value.Int);
        Do(433, static value => Quality.ShadowNear = value.Int);
        Do(434, static value => Quality.ShadowSplit = value.Int);
        Do(435, static value => Quality.ShadowSplits = value.Must<Vector3>());
        Do(436, static value => Quality.DetailBias = value.Int);
        Do(437, static value => Quality.AnisotropicFiltering = value.Int);
        Do(438, static value => Quality.ShadowResolution = value.Int);
        Do(439, static _ => SetLevel(Quality.Level - 1, false));
        Do(440, static value => SetLevel(Quality.Level - 1, value.Bool));
        Answer(441, static _ => Quality.Level);
        Do(442, static _ => SetLevel(Quality.Level + 1, false));
        Do(443, static value => SetLevel(Quality.Level + 1, value.Bool));
        Do(444, static value => SetLevel(value["index"].Int, value["aec"].Bool), releases: true);
        Do(445, static value => SetLevel(value.Int, true));
        Do(460, static value => Clock.TargetFrameRate = value.Int);
        Answer(649, static value => SceneLook.Sky = value.As<Material>());
        Answer(650, static _ => SceneLook.Sky);
        Answer(651, static value => Sky.Shader = value.As<Shader>());
        Do(653, static value => SceneLook.FogMode = (FogMode)value.Int);
        Do(654, static value => SceneLook.SubtractiveShadowColor = value.Must<Color>());
        Do(655, static value => SceneLook.FlareStrength = value.Float);
        Do(656, static value => SceneLook.AmbientFlat = value.Must<Color>());
        Do(657, static value => SceneLook.AmbientGround = value.Must<Color>());
        Do(658, static value => SceneLook.AmbientEquator = value.Must<Color>());
        Do(659, static value => SceneLook.AmbientSky = value.Must<Color>());
        Do(660, static value => SceneLook.AmbientMode = (AmbientMode)value.Int);
        Do(661, static value => SceneLook.FogDensity = value.Float);
        Do(662, static value => SceneLook.FogColor = value.Must<Color>());
        Do(663, static value => SceneLook.FogEnd = value.Float);
        Do(664, static value => SceneLook.FogStart = value.Float);
        Do(665, static value => SceneLook.Fog = value.Bool);
        Do(666, static value => SceneLook.AmbientStrength = value.Float);
        Do(667, static value => SceneLook.FlareFadeSpeed = value.Float);
    }

    /// <param name="withExpensive">No change is expensive in this engine: all are always made.</param>
    private static void SetLevel(int level, bool withExpensive) => Quality.Level = level;

    private static Material Sky => SceneLook.Sky ?? throw new InvalidOperationException("There is no sky to change.");
}
