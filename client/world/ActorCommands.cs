/*
 * Registers its handlers by number in the constructor: those under Answer return a result to the
 * script, those under Do only pass a switch or a preload request on.
 */
using Engine;

namespace Client;

/// <summary>Commands for characters and what is loaded ahead for them.</summary>
internal sealed class ActorCommands : ScriptCommands
{
    public ActorCommands()
    {
        Answer(112, static value =>
        {
            // Made only to work out the reply "path,id"; a missing file name counts as empty and a
            // missing folder as "/mounts".
            var banner = new ZhanQiHanger(value["shape"].Int, value["career"].Int);
            return $"{UrlManager.ModelPath(banner.getModelFile() ?? "", banner.getFloder() ?? "/mounts")},{banner.getModelId()}";
        });
        // Tests the object itself, so null answers false.
        Answer(132, static value => value.Raw is UserPlayer);
        Do(140, static value => PreLoadManager.getInstance().isAniProLoadObject = value.Bool);
        Do(141, static value => PreLoadManager.getInstance().preLoadSkilllByCareer(value.Int));
        Do(142, static _ => PreLoadManager.getInstance().proloadKneadHead());
        Do(143, static _ => PreLoadManager.getInstance().proloadAnimator());
        Do(150, static value => AnimatorControl.AsksScripts = value.Bool);
        Do(350, static value => ThingPlayer.HidesHits = value.Bool);
        Do(351, static value => AnimatorControl.MovesWeapons = value.Bool);
    }
}
