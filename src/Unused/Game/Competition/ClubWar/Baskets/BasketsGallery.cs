using Harbinet.ClubWarTower;
using Harbinet.Scripts.SpriteRendererUI;

namespace Harbinet.ClubWars;

/// <summary>The war over eggs, which goes on for nobody, and the invitation to a club that any feature could show.</summary>
[Scene("Gallery.ClubWarBaskets")]
sealed class BasketsGallery : ScreenScene
{
    // Behind the basket's rim, the second row a little higher.
    static readonly Vector2[] Places =
        [new(-84, 52), new(-28, 60), new(28, 60), new(84, 52), new(-104, 20), new(-52, 24), new(0, 26), new(52, 24), new(104, 20)];

    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    protected override Element Content()
    {
        EggsContainer common = null!, mine = null!, theirs = null!;
        EggAnimatorManager manager = null!;
        Transform center = null!, rays = null!;
        CanvasGroup overlay = null!;
        TextLabel amount = null!, recap = null!;

        return Area(
            Backdrop("table/home"),
            Area(
                Basket("common", 30, it => common = it).At(new Vector2(0.5f), 0, 350),
                Basket("mine", 3, it => mine = it).At(new Vector2(0.5f), -270, 60),
                Basket("theirs", 7, it => theirs = it).At(new Vector2(0.5f), 270, 60),
                Column(22,
                    Row(22,
                        SunButton("Win eggs", () => manager.AnimateObtainedEggTest()).Layout(440, 110).Named("win eggs"),
                        SunButton("Steal eggs", () => manager.AnimateStealedEggTest()).Layout(440, 110).Named("steal eggs")),
                    Row(22,
                        TealButton("Fill the baskets", Fill).Layout(440, 110).Named("fill the baskets"),
                        TealButton("Ranking", static () => Navigation.NavigateImmediate(ClubWarLeaderboardPopupController.SceneName))
                            .Layout(440, 110).Named("ranking")),
                    TealButton("Only for clubs", static () => Navigation.NavigateImmediate(
                        GenericClubSubscriptionSceneController.SceneName,
                        new GenericClubSubscriptionSceneContext(GenericClubSubscriptionPresets.ClubWar)))
                        .Layout(902, 110).Named("only for clubs")
                ).Size(902, 376).At(new Vector2(0.5f), 0, -310),
                Area().Size(10, 10).At(new Vector2(0.5f), 0, 60).Out<Transform>(it => center = it)
            ).Size(1000, 1000).In(new(0.5f, 0.5f), new(0.5f, 0.5f, 0, 16, 0.76f)),
            Area(
                Picture("ui/rays").Size(800, 800).At(new Vector2(0.5f)).Out<Transform>(it => rays = it),
                WhiteText("", 72).Out<TextLabel>(it => recap = it).Size(900, 110).At(new Vector2(0.5f), 0, 60),
                WhiteText("", 96).Out<TextLabel>(it => amount = it).Size(900, 130).At(new Vector2(0.5f), 0, -70)
            ).Do(static built => built.Raise(WarMotion.FlyingOrder)).With<CanvasGroup>(it => (overlay, it.BlocksRaycasts) = (it, false)),
            Area().With<EggAnimatorManager>(it =>
            {
                manager = it;
                it.SetContainers(common, mine, theirs);
                (it.eggTemplate, it.centerTarget, it.rotatingRaysTransform) = (FlyingEgg(), center, rays);
                (it.overlayContainerCanvasGroup, it.obtainedAmountText, it.recapActionText) = (overlay, amount, recap);
            }).Do(_ => Fill()));

        void Fill()
        {
            foreach (var basket in new[] { common, mine, theirs })
                basket.InitDebug();
        }
    }

    static Element Basket(string id, int eggs, Action<EggsContainer> take)
    {
        var sockets = new List<SpriteRendererUIAdapter>();
        return Area([
            .. Places.Select((place, i) => Egg("war/egg-1").Turned((i * 37 % 30) - 15).At(new Vector2(0.5f), place.X, place.Y)
                .Out<SpriteRendererUIAdapter>(sockets.Add)),
            Sprite("war/basket"),
        ]).Size(360, 260).With<EggsContainer>(it =>
        {
            take(it);
            (it._containerId, it.eggInitialize, it._eggSockets) = (id, eggs, [.. sockets]);
            it.eggSpriteConfig = new()
            {
                dataList = [Sprites.Get("war/egg-1"), Sprites.Get("war/egg-2"), Sprites.Get("war/egg-3")],
                defaultData = Sprites.Get("war/egg-1")
            };
        });
    }

    static Element Egg(string key) => Sprite(key).Size(80, 100);

    static Element FlyingEgg() => Egg("war/egg-1").With<EggTemplateController>(static it =>
        (it.eggImg = it.GetComponent<SpriteRendererUIAdapter>()!).autoSortingOrder = false);

    static Element Sprite(string key) => Area().With<SpriteRendererUIAdapter>(it =>
        (it.sprite, it.material, it.preserveAspect) =
            (Sprites.Get(key), SRUISettings.DefaultMaterial, SpriteRendererUIAdapter.PreserveAspect.On));
}
