/*
 * Registers numbered commands that drive asset and scene loading and that set or read the server
 * profile. The constructor does it all: Do takes a handler without a result, Answer one that turns
 * its argument into a result, and Ask one that returns a value without an argument. The class
 * holds no state; each handler reaches for its static field or singleton only when its command
 * runs.
 */
using Engine;

namespace Client;

/// <summary>Commands for the loader, its pace and what it keeps; the server profile.</summary>
internal sealed class AssetCommands : ScriptCommands
{
    public AssetCommands()
    {
        Do(9, static value => LoadManager.getInstance().unloadIntervalTime = value.Int);
        Do(13, static value => LoadRequest.TIME_OUT = value.Int);
        Do(14, static value => LoadManager.getInstance().checkDisposeTime = value.Int);
        Do(16, static value => LoadManager.getInstance().checkExeTime = value.Float);
        Do(20, static value => ServerConfig.pefix_ext = value.Text);
        Do(28, static value => ServerConfig.userID = value.Text);
        Answer(50, static value => ShaderMananger.getInstance().getObject(value.Text));
        Do(105, static value => ServerConfig.switchingUserInfo = value.TextOrNull);
        Do(106, static value => UrlManager.serverRootPath = value.TextOrNull);
        Do(152, static value => ServerConfig.flag = value.Text);
        // A number may mean one thing to Do and another to Ask: 155 sets the market here but reads
        // the time below, and the market is read back through 7. Likewise 157 sets the channel,
        // which 8 returns.
        Do(155, static value => ServerConfig.market = value.ToInt);
        Do(157, static value => ServerConfig.channel = value.Text);
        Do(201, static value => LoadSceneUtil.getInstance().LoadScene(value.Table));
        Do(202, static _ => LoadSceneUtil.DestoryScene());
        Do(203, static value => LoadSceneUtil.getInstance().setVisible(value.Bool));
        Answer(204, static value => LoadSceneUtil.isLoadSceneComplete(value.Text));
        Do(550, static value => LoadManager.getInstance().disposeAsset(value.Bool, null, false));
        Do(551, static value => LoadManager.getInstance().isAsyncRequest = value.Bool);
        Do(552, static value => LoadRequest.saveSdType = value.Int);
        Do(553, static value => TextureLoadParam.isAsyncCompress = value.Bool);
        Do(554, static value => TextureLoadParam.isAsyncLoad = value.Bool);
        Do(555, static value => LoadParam.isAsyncCreateRequest = value.Bool);
        Do(570, static value => LoadManager.getInstance().RemoveResourceNowAll(value["url"].Text, value["unload"].Bool), releases: true);
        // Looks the sky's shader up again by name and keeps the present one when the lookup gives
        // null. Without a sky, or without a shader on it, nothing happens.
        Do(652, static _ =>
        {
            if (SceneLook.Sky is { Shader: { } shader } sky)
                sky.Shader = ShaderMananger.getInstance().getShader(shader.Name) ?? shader;
        });

        Ask(7, static () => ServerConfig.market);
        Ask(8, static () => ServerConfig.channel);
        // Only a null IMEI falls back to the device's id.
        Ask(104, static () => ServerConfig.IMEI ?? Device.UniqueId);
        Ask(105, static () => ServerConfig.switchingUserInfo);
        Ask(106, static () => UrlManager.serverRootPath);
        Ask(113, static () => ServerConfig.sId);
        Ask(114, static () => ServerConfig.IDFA);
        Ask(115, static () => ServerConfig.pefix_ext);
        Ask(116, static () => ServerConfig.serverURL);
        // Joined anew at each call, so a changed host shows in the next answer.
        Ask(117, static () => UrlManager.FIX_HTTP + ServerConfig.center_server);
        Ask(118, static () => UrlManager.FIX_HTTP + ServerConfig.cdn_server);
        Ask(153, static () => ServerConfig.flag);
        Ask(154, static () => ServerConfig.userID);
        Ask(155, static () => ServerConfig.time);
        Ask(156, static () => ServerConfig.sign);
        Ask(157, static () => ServerConfig.paltform);
        Ask(159, static () => ServerConfig.key);
    }
}
