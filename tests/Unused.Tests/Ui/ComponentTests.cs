using Harbinet.Engine;
using Harbinet.Foundation;
using Harbinet.Scripts.SpriteRendererUI;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class ComponentTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public ComponentTests() => Log.Echo = false;

    public void Dispose() => stage.Dispose();

    [Fact]
    public void ListenerHearsTheProductOfTheGroupsAboveIt()
    {
        SceneObject Group(float alpha, Transform? parent = null)
        {
            var built = SceneObject.Rect("group", parent);
            built.AddComponent<CanvasGroup>(it => it.Alpha = alpha);
            return built;
        }

        var heard = new List<float>();
        var outer = Group(0.5f);
        var listener = Group(1, Group(0.4f, outer.Transform).Transform);
        listener.AddComponent<CanvasGroupListener>(it => it.OnAlphaChanged.AddListener(alpha => heard.Add(MathF.Round(alpha, 3))));
        outer.GetComponent<CanvasGroup>()!.Alpha = 1;
        listener.Transform.SetParent(Group(0.3f).Transform);
        Assert.Equal([0.2f, 0.4f, 0.3f], heard.Distinct());
    }

    [Fact]
    public void ScenesTellWhoseTurnItIs()
    {
        var told = "";
        SceneManager.Register("ShopPanel", static _ => { });
        SceneManager.Register("OfferPopup", static _ => { });
        var own = SceneManager.ActiveScene;
        var raycaster = new SceneObject("canvas").AddComponent<GraphicRaycaster>();
        raycaster.SceneObject.AddComponent<PanelGraphicRaycaster>();
        raycaster.SceneObject.AddComponent<ActiveSceneChangedEvents>(it =>
        {
            it.InActiveScene.AddListener(() => told += "in ");
            it.OutActiveScene.AddListener(() => told += "out ");
        });
        raycaster.SceneObject.AddComponent<SceneDirectorEvents>(it =>
        {
            it.onNavigateHere.AddListener(() => told += "here ");
            it.onNavigateAway.AddListener(() => told += "away ");
        });
        SceneManager.ActiveScene = SceneManager.Load("OfferPopup", additive: true);
        Assert.False(raycaster.Enabled);
        SceneManager.ActiveScene = SceneManager.Load("ShopPanel", additive: true);
        Assert.True(raycaster.Enabled);
        SceneManager.ActiveScene = own;
        Assert.Equal("out away out away in here ", told);
    }

    [Theory]
    [InlineData("2026-05-31T12:00:00Z", "2026-06-02T12:00:00Z", "summer")]
    [InlineData("2026-06-01T12:00:00Z", "2026-06-02T12:00:00Z", "default")]
    [InlineData("2026-05-31T12:00:00Z", "2026-06-01T12:00:00Z", "default")]
    public void ScreenWearsTheLookOfTheOpenTimeWindow(string from, string to, string expected)
    {
        ServiceLocator.NowProvider = new StoppedClock(new DateTime(2026, 6, 1, 12, 0, 0, DateTimeKind.Utc));
        try
        {
            var looks = new Dictionary<string, Sprite> { ["summer"] = Sprites.Get("ui/panel"), ["default"] = Sprites.Get("ui/well") };
            var image = SceneObject.Rect("ground").AddComponent<Image>();
            var skin = new ImageSkin { image = image, defaultSprite = looks["default"] };
            skin.overrides.Add(new() { item1 = new() { from = from, to = to }, item2 = looks["summer"] });
            new SceneObject("skins").AddComponent<SkinController>(it => it.skins = [skin]);
            stage.Step();
            Assert.Same(looks[expected], image.Sprite);
        }
        finally
        {
            ServiceLocator.NowProvider = new SystemNowProvider();
        }
    }

    [Fact]
    public void ImageTurnsIntoASpritePictureThatIsDrawn()
    {
        var place = SceneObject.Rect("picture");
        place.AddComponent<Image>(it =>
            (it.Sprite, it.Color, it.ImageType) = (Sprites.Get("ui/panel"), Color.Hex("FF0000"), ImageType.Sliced));
        place.AddComponent<ImageSubstitutor>();
        var adapter = place.GetComponent<SpriteRendererUIAdapter>()!;
        Assert.Equal(
            (Sprites.Get("ui/panel"), Color.Hex("FF0000"), SpriteDrawMode.Sliced), (adapter.sprite, adapter.color, adapter.drawMode));
        Assert.NotNull(adapter.material);
        Assert.Null(place.GetComponent<Image>());
        Assert.Null(place.GetComponent<ImageSubstitutor>());
    }
}
