using System.Globalization;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Competition;
using Harbinet.Economy;

namespace Harbinet.Tournament;

/// <summary>What the player does in a tournament, and what it pays. The server decides; a callback follows a success only.</summary>
public partial class TournamentManager
{
    bool prizeCalculated, changeTrophyCostCalculated;
    long prizeCoins, prizeTokens;

    public long PrizeCoins => prizeCalculated ? prizeCoins : 0;

    public long PrizeTokens => prizeCalculated ? prizeTokens : 0;

    /// <summary>The price of another draw of the cup.</summary>
    public RewardAmount[] ChangeTrophyCost { get; set; } = [];

    /// <summary>What was collected last.</summary>
    public RewardAmount[] TournamentRewards { get; set; } = [];

    /// <summary>For analytics, such as "tournament_20270312".</summary>
    public string EventType => $"tournament_{Config.Visibility.From.ToString("yyyyMMdd", CultureInfo.InvariantCulture)}";

    /// <summary>The bracket's latest state has been played before the player's eyes.</summary>
    internal SeenFlag AnimationShown => new("TournamentAnimationShown", Config);

    /// <summary>The popup for the current defeat has been opened.</summary>
    internal SeenFlag LostShown => new("TournamentLostShown", Config);

    string EventId => $"tournament_{Config.Id}";

    static IAnalytics Analytics => ServiceLocator.Analytics;

    /// <param name="failed">Called when the player isn't entered, so that the caller can undo its preparations.</param>
    public void Subscribe(Action? callback, Action? failed = null)
    {
        if (IsRefused("Can't subscribe: status is ", TournamentStatus.NOT_SUBSCRIBED, TournamentStatus.LOST, TournamentStatus.REDEEMED))
        {
            failed?.Invoke();
            return;
        }

        ServerEventHandler.GetEvent<SubscribeTournamentEventDataInput, SubscribeTournamentEventDataOutput>()
            .Then(answer =>
            {
                Analytics.SendEvent(SpecialeventJoin.GetWith(EventId, EventType), Feature.Tournament, answer.TransactionDelta);
                (playerTournament, loaded) = (answer.PlayerTournament, true);
                (LostShown.IsSet, AnimationShown.IsSet) = (false, false);
                // The cup that was drawn last says nothing of the next.
                if (Config.IsTimeMachine())
                    Config.TrophyId = "";
                callback?.Invoke();
            })
            .Catch(error => Fail(error, failed))
            .Send(new() { TournamentId = Config.Id });
    }

    /// <summary>Of a call that took too long the player has heard already.</summary>
    static void Fail(Exception error, Action? failed)
    {
        if (error is not TimeoutException)
            CallFailures.Tell(error);
        failed?.Invoke();
    }

    /// <summary>Notes that a result is to come.</summary>
    public void StartMatch(Action? callback = null)
    {
        if (IsRefused("can't start match because status is ", TournamentStatus.SUBSCRIBED, TournamentStatus.PLAYING))
            return;
        playerTournament!.results += PlayerTournament.Open;
        Analytics.SendEvent(SpecialeventAttempt.GetWith(EventId, CurrentTurn + 1, EventType), Feature.Tournament);
        callback?.Invoke();
    }

    /// <summary>The server knows the result already, or decides it now.</summary>
    public virtual void MatchResult(bool won, Action? callback = null)
    {
        if (IsRefused(
            "can't send end match because status is ", TournamentStatus.SUBSCRIBED, TournamentStatus.PLAYING, TournamentStatus.WON))
            return;
        GetTournament(_ =>
        {
            Analytics.SendEvent(
                SpecialeventProgress.GetWith(won ? CurrentTurn + 1 : -(CurrentTurn + 1), EventId, EventType), Feature.Tournament);
            callback?.Invoke();
        });
    }

    /// <summary>Fetches the player's standing. A round that is still open is decided by that.</summary>
    public void GetTournament(Action<PlayerTournament?>? callback = null)
    {
        if (!IsActive)
            return;
        ServiceLocator.UserManager!.GetTournament(Config.Id, standing =>
        {
            (playerTournament, loaded) = (standing, true);
            callback?.Invoke(standing);
        });
    }

    /// <summary>Draws the cup of a time machine that was won.</summary>
    /// <param name="isReroll">Pays for a different one.</param>
    public void ExtractTrophy(Action<string> callback, bool isReroll, Action? failed = null)
    {
        var before = (Balances.Of(Consts.CurrencyCoins), Balances.Of(Consts.CurrencyTokens));
        ServerEventHandler.GetEvent<Tournament_TrophyExtractEventDataInput, Tournament_TrophyExtractEventDataOutput>()
            .Then(answer =>
            {
                if (answer.TrophyId.Length > 0)
                    Config.TrophyId = answer.TrophyId;
                var isFree = before == (Balances.Of(Consts.CurrencyCoins), Balances.Of(Consts.CurrencyTokens));
                ReportCup(isFree ? "tournament_firstroll" : "tournament_reroll", answer.TransactionDelta);
                callback(answer.TrophyId);
            })
            .Catch(error => Fail(error, failed))
            .Send(new() { TournamentId = Config.Id, Reroll = isReroll });
    }

    /// <summary>Puts the drawn cup into the cabinet.</summary>
    public void AssignTrophy(Action? finallyCallback, Action? failed = null) =>
        ServerEventHandler.GetEvent<Tournament_TrophyAssignEventDataInput, Tournament_TrophyAssignEventDataOutput>()
            .Then(answer =>
            {
                ShowInCabinet(answer.Trophies);
                ReportCup("tournament_cup_won");
                finallyCallback?.Invoke();
            })
            .Catch(error => Fail(error, failed))
            .Send(new() { TournamentId = Config.Id });

    /// <summary>Collects the prize and the cup; for a <see cref="PrizeClaim"/>.</summary>
    public async Task<RedeemTournamentEventDataOutput> Redeem()
    {
        if (RefusalOf("can't redeem because status is ", TournamentStatus.WON) is { } refusal)
            throw refusal;
        ServiceLocator.AnalyticsWrapper.TrophyGained("tournament", Config.Id);
        var answer = await ServerEventHandler.CallEventAsync<RedeemTournamentEventDataInput, RedeemTournamentEventDataOutput>(
            new() { TournamentId = Config.Id });
        Analytics.SendEvent(PrizeRedeem.GetWith(EventId, "tournament"), Feature.Tournament, answer.TransactionDelta);
        (playerTournament!.redeemed, TournamentRewards) = (true, answer.Rewards);
        // The list may have been loaded anew meanwhile, with a standing from before.
        ServiceLocator.MultiTournamentManager.GetTournamentById(Config.Id)?.playerTournament?.redeemed = true;
        ShowInCabinet(answer.Trophies);
        return answer;
    }

    public void GetChangeTrophyCost(Action callback)
    {
        if (changeTrophyCostCalculated && !Services.Get<ISorvelConfig>().IsOutdated)
            callback();
        else
            CalcTrophyCost(callback);
    }

    public void CalcTrophyCost(Action callback)
    {
        (ChangeTrophyCost, changeTrophyCostCalculated) = ([], false);
        if (!Config.IsTimeMachine() || Config.TrophyChangeVG.Length == 0)
            return;
        ServiceLocator.StoreManager.FetchGeneratedPrizes(prizes =>
        {
            (ChangeTrophyCost, changeTrophyCostCalculated) = (prizes.FirstOrDefault()?.prizes ?? [], true);
            callback();
        }, _ => callback(), Config.TrophyChangeVG);
    }

    /// <summary>The winner's reward, and the part that each defeat has added.</summary>
    /// <param name="addCumulative">How many defeats more are reckoned with.</param>
    public void CalcPrizes(Action callback, int addCumulative)
    {
        (prizeCalculated, prizeCoins, prizeTokens) = (false, 0, 0);
        ServiceLocator.StoreManager.FetchGeneratedPrizes(prizes =>
        {
            (prizeCoins, prizeTokens) = (0, 0);
            foreach (var prize in prizes.OfType<BaseGeneratedPrize>())
            {
                var times = PrizeConfig.NameOf(prize.id) == PrizeConfig.NameOf(TournamentReward) ? 1 : CumulativeMultiplier + addCumulative;
                prizeCoins += times * Sum(prize, Consts.CurrencyCoins);
                prizeTokens += times * Sum(prize, Consts.CurrencyTokens);
            }

            prizeCalculated = true;
            callback();
        }, null, PrizeConfig.IdPrefix + TournamentReward, PrizeConfig.IdPrefix + CumulativePrize);

        static long Sum(BaseGeneratedPrize prize, string id) =>
            prize.prizes.Where(reward => reward.id == id).Sum(static reward => reward.amount);
    }

    public string GetTournamentGraphScene() => Config.Players switch
    {
        8 => EightTeamsScene.SceneName,
        16 => SixteenTeamsScene.SceneName,
        var players => throw new ArgumentOutOfRangeException(null, $"Tournaments with {players} players are not handled"),
    };

    public TournamentSceneContext SceneContext => new(TournamentID);

    internal static void ShowInCabinet(Players.PlayerTrophies? trophies)
    {
        if (trophies is not null)
            ServiceLocator.RuzuraDeze?.Trophies = new(trophies);
    }

    void ReportCup(string type, TransactionCtx? delta = null)
    {
        var cup = VirtualgoodGet.GetWith(Config.TrophyId, type)
            .WithItemQty(ServiceLocator.RuzuraDeze?.GetTournamentWon(Config.TrophyId) ?? 0);
        if (delta is null)
            Analytics.SendEvent(cup, Feature.Tournament);
        else
            Analytics.SendEvent(cup, Feature.Tournament, delta);
    }

    bool IsRefused(string reason, params TournamentStatus[] allowed)
    {
        if (RefusalOf(reason, allowed) is not { } refusal)
            return false;
        ExceptionHandler.HandleException(refusal);
        return true;
    }

    InvalidOperationException? RefusalOf(string reason, params TournamentStatus[] allowed) =>
        !IsReady ? new("No active tournaments") : allowed.Contains(Status) ? null : new(reason + Status);
}
