using Harbinet.Engine;
using Screens = Harbinet.FoundationEngine.SceneManager;

namespace Harbinet.Tests.App;

public sealed class ScreenChangeTests : IDisposable
{
    sealed class Sleeper : Component
    {
        public static readonly List<string> Awake = [];

        protected override void OnWakeUp() => Awake.Add(SceneObject.Scene.Name);
    }

    readonly HeadlessStage stage = new();
    readonly SceneObject curtain;
    readonly Screens screens;

    public ScreenChangeTests()
    {
        Log.Echo = false;
        Sleeper.Awake.Clear();
        foreach (var name in (string[])["Home", "Shop", "Clubs"])
            SceneManager.Register(name, _ => new SceneObject($"{name} root", active: false).AddComponent<Sleeper>());
        SceneManager.Register("Broken", _ => throw new InvalidOperationException("no such picture"));
        curtain = new SceneObject("curtain");
        screens = new SceneObject("manager").AddComponent<Screens>(own => own.disableOnSceneLoad = [null, curtain]);
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void ScreensReplaceEachOtherBesideTheMainScene()
    {
        Screens.PreloadScene("Shop");
        Screens.SetDefaultScene("Home");
        stage.Run(0.2);
        Assert.Empty(Sleeper.Awake);
        Assert.Equal(["Untitled"], Names());

        Screens.LoadDefaultScene();
        stage.Run(0.2);
        Assert.Equal(["Untitled", "Home"], Names());
        Assert.False(curtain.ActiveSelf);
        Assert.Single(Sleeper.Awake);
        Assert.Matches("^Home_[0-9a-f-]{36}$", Screens.CurrentScene.Name);

        Screens.LoadScene("Clubs");
        stage.Run(0.2);
        Assert.Equal(["Untitled", "Clubs"], Names());
    }

    [Fact]
    public void ImpatientPlayersGetOneScreen()
    {
        Screens.LoadScene("Shop");
        Screens.LoadScene("Shop");
        stage.Run(0.3);
        Assert.Equal(["Untitled", "Shop"], Names());
        Screens.LoadScene("Shop");
        stage.Run(0.3);
        Assert.Equal(["Untitled", "Shop"], Names());
    }

    [Fact]
    public void LoadThatFailsOrIsStoppedCanBeRepeated()
    {
        Screens.LoadScene("Broken");
        stage.Run(0.2);
        Screens.LoadScene("Shop");
        screens.StopAllRoutines();
        Screens.LoadScene("Shop");
        stage.Run(0.3);
        Assert.Contains("Shop", Names());
        SceneManager.Register("Broken", _ => new SceneObject("mended"));
        Screens.LoadScene("Broken");
        stage.Run(0.3);
        Assert.Equal("Broken", Names()[^1]);
    }

    static List<string> Names() => [.. SceneManager.Scenes.Select(scene => scene.Name.Split('_')[0])];
}
