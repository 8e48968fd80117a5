using Zivazo.CurrencyAnimation;
using static Harbinet.Ui.Gallery.GallerySheet;

namespace Harbinet.Economy;

/// <summary>The small pieces with which features show prizes. Each stage plays when it is pressed.</summary>
[Scene("Gallery.Prizes")]
sealed class PrizesGallery : ScreenScene
{
    static readonly RewardAmount[] Rewards =
        [new() { id = Consts.CurrencyCoins, amount = 1250 }, new() { id = Consts.CurrencyClubWarSword, amount = 3 }];

    protected override Element Content() => Area(
        Backdrop("table/room"),
        Sheet("Pieces", 720, new Spot(0.5f, 0.5f, 0, 380), new Spot(0.5f, 0.5f, -470),
            Cell("Chest", Played<ChestUI>(
                ChestUI.Of(new(Sprites.Get("chests/ruby"), Sprites.Get("chests/ruby-open"))), chest => chest.Open(fancy: true))),
            Cell("Pop up", Played<ContainerEffects>(Middle("icons/gift").With<ContainerEffects>(it => it.playAtStart = true),
                it => it.PopDown(() => it.PopUp()))),
            Cell("Fountain", Played<ParticleFountain>(Fountain(), Spout)),
            Cell("Spill", Played<SpecialOfferCurrencyEmitter>(Spill(), static it => it.EmitRandom())),
            Cell("Frames", Middle("store/coins-1").With<RotatingCurrencyIcon>(it =>
                (it.frameDuration, it.coinFrames) =
                    (0.6f, [.. Enumerable.Range(1, 6).Select(size => Sprites.Get($"store/coins-{size}"))]))),
            Cell("Stickers", Played<IngredientRewardButton>(Stickers(), static it => it.OnButtonClick())),
            Cell("Amount", Amount()),
            Cell("Flight", Played<DynamicCurrencySource>(Middle("icons/coin").With<DynamicCurrencySource>(), Fly))),
        Column(Theme.GroupGap * 2,
            Row(80,
                Point(Consts.CurrencyCoins, "icons/coin").With<UserCurrencyTarget>(it => it.currency = CurrencyType.Coins),
                Point(Consts.CurrencyClubWarSword, "icons/war-sword")),
            Played<SpinningPrizeNumberController>(SpinningPrizeNumberController.Drums(5),
                static drums => drums.SpinAnimationToNumber(30509, 0.8f, 0.3f)).Named("drums").Layout(height: 116),
            SunButton("Reward tiles", static () => RewardGainedAnimationManager.Animate(null, Rewards, CancellationToken.None))
                .Layout(height: 126)
        ).Size(700, 560).In(new Spot(0.5f, 0.5f, 0, -400), new Spot(0.5f, 0.5f, 470)));

    static Element Middle(string picture) => Icon(picture, 120).At(new Vector2(0.5f));

    static Element Played<T>(Element piece, Action<T> play) where T : Component =>
        Area(piece).Pressable()
            .Do(built => built.GetComponent<Button>()!.OnClick.AddListener(() => play(built.GetComponentInChildren<T>()!)));

    static Element Point(string rewardId, string icon) =>
        CurrencyPill(icon, "0").Layout(250, 68).Do(pill => pill.AddComponent<CurrencyPoint>(point =>
            (point.rewardId, point.text, point.target) = (rewardId, LabelOf(pill), pill.Find(Path.GetFileName(icon))!.Transform)));

    static TextLabel LabelOf(SceneObject built) => built.GetComponentInChildren<TextLabel>(includeInactive: true)!;

    static Element Stickers() => Area(Middle("icons/sachet"), Text("", 32).Bottom(36, -10)).Do(built =>
    {
        var container = built.AddComponent<CollectableContainer>(it => it.collectableItemAmount = LabelOf(built));
        container.SetCollectableAmount(3);
        built.AddComponent<IngredientRewardButton>().Fill(() => container.SetCollectableAmount(Chance.Shared.Next(1, 10)));
    });

    static Element Amount() => Area(Middle("icons/coin"), Text("", 32).Bottom(36, -10)).Do(built => built
        .AddComponent<CurrencyPanel>(it =>
            (it.icon, it.value) = (built.GetComponentInChildren<Image>(includeInactive: true), LabelOf(built)))
        .SetCurrencyPanel(new Currency(CurrencyType.Tokens, 1500)));

    static Element Fountain() => Middle("icons/chest-wood-open").Do(built => built.AddComponent<ParticleFountain>(it =>
        (it.coinParticle, it.tokenParticle) = (Emitter(built, "icons/coin"), Emitter(built, "icons/token"))));

    static Element Spill() => Middle("store/coins-3").Do(built => built.AddComponent<SpecialOfferCurrencyEmitter>(it =>
        (it.Particle, it.particleSprites) = (Emitter(built, "icons/coin"), [Sprites.Get("icons/coin"), Sprites.Get("icons/token")])));

    static void Fly(DynamicCurrencySource source)
    {
        source.Type = CurrencyType.Coins;
        ServiceLocator.CgaController.AddCoins(0, 600);
    }

    static void Spout(ParticleFountain fountain)
    {
        fountain.SetBursts(tokens: 4, coins: 14);
        fountain.coinParticle.Play();
        fountain.tokenParticle.Play();
    }

    static ParticleSystem Emitter(SceneObject parent, string picture) => Area()(parent.Transform).AddComponent<ParticleSystem>(it =>
    {
        it.Sprite = Sprites.Get(picture);
        it.PlayWhenEnabled = false;
        it.Duration = 0.1f;
        it.SortingOrder = 1;
        it.Direction = (60, 120);
        it.Speed = (400, 700);
        it.Size = 48;
        it.Gravity = new Vector2(0, -1400);
    });
}
