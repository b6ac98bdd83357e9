using System.Globalization;
using Engine;

namespace Client;

/// <summary>The first thing that runs: build information, server profile, the skeleton of the scene, then <see cref="GameEnter"/>.</summary>
public sealed class CodeUpdate : Component
{
    protected override void Created()
    {
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"{Clock.Real} game start"));
        init();
        BuildSceneUtil.buildScene();
        // The log file begins as early as it can.
        DB.getInstance();
        Run(onStart());
    }

    public void init()
    {
        GameData.getInstance().Init();
        ServerConfig.initLocalTest();
    }

    private IEnumerator<Wait> onStart()
    {
        using (var request = WebRequest.Get(UrlManager.GetInlayFilePath("sdkConfig.txt")))
        {
            yield return Wait.For(request);
            if (request.Error == null)
                SDKInterface.SdkConfig = request.Text;
        }
        ServerConfig.resetServer();
        if (GlobalPath.isRelease)
        {
            SDKPlatform.Init();
            SDKInfo.SetPhoneInfo(SDKInterface.getPhoneInfo());
        }
        GameReported.Instance.reportedData(1);
        gotoAutoUpdate();
    }

    public void gotoAutoUpdate()
    {
        Object.Add<GameEnter>();
        Destroy();
    }

    public void Next() => gotoAutoUpdate();
}
