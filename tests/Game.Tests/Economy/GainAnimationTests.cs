using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Ui;
using Zivazo;
using Zivazo.CurrencyAnimation;
using static Harbinet.Ui.Kit;

namespace Harbinet.Tests.Economy;

public sealed class GainAnimationTests : IDisposable
{
    readonly HeadlessStage stage = new(540, 960);

    public GainAnimationTests()
    {
        Log.Echo = false;
        Preferences.UseMemory();
        SharedParts.Ensure();
    }

    static CurrencyGainedAnimationsController Gains => ServiceLocator.CgaController;

    public void Dispose() => stage.Dispose();

    static T[] All<T>() where T : Component => [.. SceneManager.Scenes.Append(Gains.SceneObject.Scene).Distinct()
        .SelectMany(scene => scene.Roots).SelectMany(root => root.GetComponentsInChildren<T>())];

    static T Show<T>(Element element) where T : Component => ScreenScene.BuildCanvas("Screen", 0, element).GetComponentInChildren<T>()!;

    [Theory]
    [InlineData(CurrencyType.Coins, 1000, 1600, 12)]
    [InlineData(CurrencyType.Coins, 0, 2_000_000, 20)]
    [InlineData(CurrencyType.Tokens, 10, 13, 3)]
    [InlineData(CurrencyType.Coins, 500, 400, 0)]
    [InlineData(CurrencyType.MonthlyPassPoints, 0, 40, 0)]
    public void LargerGainsFlyMoreIcons(CurrencyType currency, long before, long after, int icons)
    {
        Gains.Enqueue(new DeltaBaseCurrencyAnimationParams(currency, before, after));
        Assert.Equal(icons, All<BaseCurrencyGained>().Length);
        stage.Run(3);
        Assert.Empty(All<BaseCurrencyGainedAnimation>());
    }

    [Fact]
    public void HeldGainsLandOnACounterThatCameMeanwhileAndMoves()
    {
        Gains.Wait = true;
        Gains.AddGenericAnimation("passPoint", 40, CurrencyType.MonthlyPassPoints);
        Gains.AddCoins(100, 600);
        Gains.AddTokens(5, 8);
        var counter = Show<UserCurrencyPanel>(UserCurrencyPanel.Counter(CurrencyType.Coins).At(new(0.2f, 0.9f)));
        stage.Run(1);
        Assert.Equal(("100", 0), (counter.value.Text, All<BaseCurrencyGained>().Length));

        Gains.Wait = false;
        var first = All<BaseCurrencyGained>()[0];
        Assert.Single(All<BaseCurrencyGainedAnimation>());
        stage.Run(0.6);
        Assert.Equal(("100", 2), (counter.value.Text, All<BaseCurrencyGainedAnimation>().Length));

        counter.RectTransform.AnchoredPosition += new System.Numerics.Vector2(300, 0);
        stage.Run(0.5);
        Assert.InRange((first.Transform.Position - counter.icon.Position).Length(), 0, 2);
        stage.Run(2);
        Assert.Equal("600", counter.value.Text);
    }

    [Fact]
    public void APriceLeavesItsCounterAtOnceWhileGainsAreHeld()
    {
        Gains.Wait = true;
        Gains.AddTokens(574, 609);
        var counter = Show<UserCurrencyPanel>(UserCurrencyPanel.Counter(CurrencyType.Tokens));
        stage.Run(0.1);
        Gains.AddTokens(609, 604);
        stage.Run(2);
        Assert.Equal("569", counter.value.Text);
        Gains.Wait = false;
        stage.Run(4);
        Assert.Equal(("604", 0), (counter.value.Text, Gains.Queue.Count));
    }

    [Fact]
    public void AHoldEndsWithItsOwnerOrPassesToTheScreenThatTakesOver()
    {
        var owner = Show<CurrencySource>(Area().With<CurrencySource>());
        Gains.Hold(owner);
        stage.Run(0.5);
        Assert.True(Gains.Wait);
        Engine.EngineObject.Destroy(owner.SceneObject);
        stage.Run(0.1);
        Assert.False(Gains.Wait);

        var left = Gains.Hold(Show<CurrencySource>(Area().With<CurrencySource>()));
        left.Leave();
        Gains.Wait = true;
        stage.Run(0.1);
        Assert.True(Gains.Wait);
        Gains.Wait = false;
        Assert.False(Gains.Wait);
    }

    [Fact]
    public void ACounterWhoseFlightIsDroppedStillCatchesUp()
    {
        Gains.Wait = true;
        Gains.AddSeasonCoupons(1, 3);
        var counter = Show<UserCurrencyPanel>(UserCurrencyPanel.Counter(CurrencyType.SeasonalCoupons));
        Gains.RemoveAnimationsNotOfType(CurrencyType.Coins, CurrencyType.Tokens);
        stage.Run(0.1);
        Assert.Equal(("3", 0), (counter.value.Text, Gains.Queue.Count));
    }

    [Fact]
    public void RowsOfTilesTakeTurnsAndTheirParticlesAddUp()
    {
        var point = Show<CurrencyPoint>(Area().With<CurrencyPoint>(it => it.rewardId = "currency.coins"));
        using var never = new CancellationTokenSource();
        using var cancelled = new CancellationTokenSource();
        foreach (var (amount, token) in new[] { (1003, never.Token), (500, cancelled.Token), (7, never.Token) })
            RewardGainedAnimationManager.Animate(Prizes.Of(("currency.coins", amount)), null, token);
        cancelled.Cancel();

        for (var frame = 0; frame < 300; frame++)
        {
            stage.Step(1 / 30.0);
            Assert.InRange(All<RewardGainedTemplate>().Length, 0, 1);
        }

        Assert.Equal((1010, 0), (point.CurrentAmount, All<RewardGainedTemplate>().Length));
    }

    [Fact]
    public void DrumsWrapAndStopOnAmountsBeyond32Bits()
    {
        var drums = Show<SpinningPrizeNumberController>(SpinningPrizeNumberController.Drums(10));
        drums.SpinAnimationToNumber(9_000_000_305, 0.3f, 0.05f);
        stage.Run(1.5);
        Assert.Equal("9000000305", string.Concat(drums.numbers.Select(drum => drum.Units[1].Text)));
        Assert.Equal(["890", "901"], drums.numbers.Take(2).Select(drum => string.Concat(drum.Units.Select(unit => unit.Text))));
    }

    [Fact]
    public void ACachedValueIsSharedUntilItGoesStale()
    {
        var (fetches, seen, stale) = (0, new List<int>(), new R3.Subject<R3.Unit>());
        using var cache = CachingObservable.FromAsyncCached(Fetch, _ => true, _ => stale);
        R3.ObservableSubscribeExtensions.Subscribe(cache, seen.Add);
        R3.ObservableSubscribeExtensions.Subscribe(cache, seen.Add);
        stage.Run(0.5);
        stale.OnNext(default);
        stage.Run(0.5);
        cache.Invalidate();
        cache.Invalidate();
        stage.Run(0.5);
        cache.Invalidate(9);
        stage.Run(0.5);
        Assert.Equal([1, 1, 2, 2, 3, 3, 9, 9], seen);

        async Task<int> Fetch()
        {
            await Frames.Delay(0.05);
            return ++fetches;
        }
    }
}
