/*
 * Passes script values on to the settings of Quality, Clock and SceneLook. The constructor
 * registers one small handler for each command number, and most of them convert the argument and
 * assign it to a property at once. Changes of the quality level all run through SetLevel, and the
 * command that changes the sky's shader gets its material through Sky. Numbers for unused
 * techniques stay registered and convert their argument, but change nothing.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Commands for how finely the engine draws, and the light and air of the scene.</summary>
internal sealed class LookCommands : ScriptCommands
{
    public LookCommands()
    {
        // Writes the same setting as 437, so whichever of the two runs last decides.
        Do(170, static value => Quality.AnisotropicFiltering = value.ToInt);
        Do(403, static value => Quality.VerticalSync = value.Int);
        Do(404, static value => Quality.Smoothing = value.Int);
        Do(405, static value => Quality.UploadMilliseconds = value.Int);
        Do(410, static value => Quality.ResolutionScale = value.Float);
        Answer(420, static _ => Quality.LevelNames);
        // 422 and 423 give the same answer.
        Answer(422, static _ => Quality.ColorSpace);
        Answer(423, static _ => Quality.ColorSpace);
        Do(424, static value => Quality.DroppedMipmaps = value.Int);
        Do(427, static value => Quality.Shadows = value.Int);
        Do(428, static value => Quality.CoarsestDetail = value.Int);
        Do(436, static value => Quality.DetailBias = value.Int);
        Do(437, static value => Quality.AnisotropicFiltering = value.Int);
        // Steps count from the level at the time of the call: at level 3, 439 and 440 set 2, while
        // 442 and 443 set 4. The sum is passed on without being clamped here.
        Do(439, static _ => SetLevel(Quality.Level - 1, false));
        Do(440, static value => SetLevel(Quality.Level - 1, value.Bool));
        Answer(441, static _ => Quality.Level);
        Do(442, static _ => SetLevel(Quality.Level + 1, false));
        Do(443, static value => SetLevel(Quality.Level + 1, value.Bool));
        // Settings for techniques that this engine does not use: a value of the right kind is dropped.
        foreach (var number in new[] { 401, 406, 412, 418, 419, 426, 429, 431, 432, 433, 434, 438 })
            Do(number, static value => _ = value.Int);
        // As above, for switches: the argument is converted to a bool and then forgotten.
        foreach (var number in new[] { 402, 407, 408, 409, 413, 417, 421 })
            Do(number, static value => _ = value.Bool);
        foreach (var number in new[] { 414, 430 })
            Do(number, static value => _ = value.Float);
        // Only the conversion runs; the vector itself is not kept.
        Do(435, static value => value.Must<Vector3>());
        // Sets the level directly, not in steps. "aec" is read but changes nothing, because
        // SetLevel ignores its second argument.
        Do(444, static value => SetLevel(value["index"].Int, value["aec"].Bool), releases: true);
        Do(445, static value => SetLevel(value.Int, true));
        Do(460, static value => Clock.TargetFrameRate = value.Int);
        // An assignment has a value in C#, so the script gets back the material it has just set.
        Answer(649, static value => SceneLook.Sky = value.As<Material>());
        Answer(650, static _ => SceneLook.Sky);
        // Needs a sky: without one, the Sky property throws before any shader is set. A script can
        // set one with 649 first.
        Answer(651, static value => Sky.Shader = value.As<Shader>());
        // The number is cast without a check, so it must match the values of the enum. The same
        // holds for 660.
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

    /// <summary>
    /// Reads the current sky on each use, so a sky set by 649 counts at once. Without one it throws
    /// a message that names the cause, where a plain access would end in a null reference.
    /// </summary>
    private static Material Sky => SceneLook.Sky ?? throw new InvalidOperationException("There is no sky to change.");
}
