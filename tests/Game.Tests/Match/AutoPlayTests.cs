/*
 * Checks how gestures and the ends of deals switch automatic play on, off and to used up. Most
 * tests drive a bare model: three subjects stand for the gestures, a simulated clock supplies the
 * time between them, and the observed states gather in a list that is compared as a whole. The
 * last test runs the shared model inside a played match. World and ServiceLocator are static, so
 * the constructor sets them up before each test and Dispose resets the world afterwards.
 */
using Harbinet.Analytics.Events;
using Harbinet.Engine;
using Harbinet.Zivazo.Core.DataModel;
using R3;
using Zivazo;
using ZivazoV2;
using ZivazoV2.UI;

namespace Harbinet.Tests.Match;

public sealed class AutoPlayTests : IDisposable
{
    readonly AutoPlayDataModel model = new();
    readonly Subject<Unit> click = new(), tap = new(), focus = new();
    readonly List<AutoPlayState> states = [];
    readonly SentEvents events = [];

    public AutoPlayTests()
    {
        World.Reset();
        Log.Echo = false;
        ServiceLocator.MainConfig = new();
        ServiceLocator.Analytics = events;
    }

    public void Dispose() => World.Reset();

    /// <summary>
    /// Initializes before subscribing, so the first collected state already reflects the uses:
    /// Disabled with some left, Off with none.
    /// </summary>
    void Begin(int uses)
    {
        model.Initialize(uses);
        model.ObserveAutoPlayState(click, tap, focus).Subscribe(states.Add);
    }

    /// <summary>
    /// Time passes before the gesture. The default second keeps two gestures apart; 0.1 puts the
    /// second one close enough to be ignored.
    /// </summary>
    void Do(Subject<Unit> gesture, double secondsLater = 1)
    {
        World.Run(secondsLater, 0.01);
        gesture.OnNext(Unit.Default);
    }

    void EndDeal()
    {
        World.Run(1);
        model.CardPlayed(isLastCard: true);
    }

    [Fact]
    public void EachDealOnAutoPlaySpendsOneUse()
    {
        // The second deal costs a use although the tap stopped automatic play before its end:
        // hence Consumed, and only two stop reasons.
        Begin(2);
        EndDeal();
        Do(click);
        EndDeal();
        Do(click);
        Do(tap);
        EndDeal();
        Assert.Equal(
            [AutoPlayState.Disabled, AutoPlayState.Enabled, AutoPlayState.Disabled,
                AutoPlayState.Enabled, AutoPlayState.Disabled, AutoPlayState.Consumed],
            states);
        Assert.Equal(["end_game", "screen"], events.OfType<GameplayStopautoplay>().Select(stop => $"{stop.reason}"));
    }

    [Fact]
    public void OfTwoQuickGesturesOnlyTheFirstCounts()
    {
        Begin(1);
        Do(click);
        Do(tap, 0.1);
        Assert.True(model.IsAutoPlayActive);
        Do(tap);
        Do(focus);
        Assert.False(model.IsAutoPlayActive);
        Assert.Equal([AutoPlayState.Disabled, AutoPlayState.Enabled, AutoPlayState.Disabled], states);
    }

    [Fact]
    public void WithoutUsesItIsOff()
    {
        Begin(0);
        Do(click);
        Assert.Equal([AutoPlayState.Off], states);
        Assert.False(model.IsAutoPlayActive);
    }

    [Theory]
    [InlineData(GameMode.Zivazo)]
    [InlineData(GameMode.Coinche)]
    public void LoopPlaysForThePlayerUntilTheDealEnds(GameMode mode)
    {
        using var match = new PlayedMatch(mode, 3, table => table.ThinkTime = null);
        using var control = AutoPlayDataModel.Shared.ObserveAutoPlayState(click, tap, focus).Subscribe(states.Add);
        match.Run(1);
        click.OnNext(Unit.Default);
        match.RunUntil(() => match.Table.Deals.Count > 0);
        match.Run(1);
        Assert.Equal([AutoPlayState.Disabled, AutoPlayState.Enabled, AutoPlayState.Disabled], states);
        Assert.Equal(0, GameLoop.InactivityCounter);
        Assert.Empty(match.Errors);
    }
}
