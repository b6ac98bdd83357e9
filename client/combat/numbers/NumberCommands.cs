/*
 * Maps command numbers to the two shared objects behind combat numbers: TextTweenDefine for looks
 * and lists, TextTweenDelay for queue, limits and motion. The constructor registers the handlers
 * with Do, and they fetch the shared object only when they run, so they reach the current
 * TextTweenDefine even after it has been replaced.
 */
using Engine;

namespace Client;

/// <summary>Commands for combat numbers.</summary>
internal sealed class NumberCommands : ScriptCommands
{
    public NumberCommands()
    {
        Do(383, static value => TextTweenDefine.getInstance().changeParam(value["type"].Int, value["val"].Int, value["isAdd"].Bool), releases: true);
        Do(384, static value => TextTweenDelay.getInstance().setIsRange(value.Bool));
        Do(385, static value =>
        {
            // setRangle copies the limits into its own arrays, so the table can be let go as soon
            // as the call ends.
            using var limits = value["values"].Table;
            TextTweenDelay.getInstance().setRangle(value["type"].Int, limits);
        }, releases: true);
        Do(386, static _ => TextTweenDefine.getInstance().clearNumStructPool());
        Do(387, static _ => TextTweenDelay.getInstance().stopAll());
        Do(388, static _ => TextTweenDelay.getInstance().dispose());
        Do(389, static value => TextTweenDelay.getInstance().multiple = value.Float);
        Do(390, static value => TextTweenDelay.getInstance().maxTime = value.Float);
        Do(391, static value => TextTweenDelay.getInstance().minTime = value.Float);
        Do(392, static value => TextTweenDelay.getInstance().multiple_end = value.Float);
        Do(393, static value => TextTweenDelay.getInstance().maxTime_end = value.Float);
        Do(394, static value => TextTweenDelay.getInstance().minTime_end = value.Float);
        Do(395, static value => TextTweenDelay.getInstance().peak_end = value.Float);
        Do(396, static value => TextTweenDelay.getInstance().checkTextCount = value.Int);
        Do(397, static value => TextTweenDelay.getInstance().textDepth = value.Int);
        Do(398, static value => TextTweenDelay.getInstance().maxCheckTime = value.Float);
        Do(399, static _ => TextTweenDefine.getInstance().InitConfig());
        Do(400, static value => TextTweenDelay.getInstance().isForceHide = value.ToBool);
    }
}
