using Harbinet.Events;
using Harbinet.Server.Tables;

namespace Harbinet.Server.Events;

/// <summary>
/// A map of steps, each with a mission for matches at a table of its own. Starting a match uses an attempt, so leaving it does, too.
/// </summary>
public sealed class Adventure : Feature
{
    const string Entry = "adventure";

    /// <summary>Tells the game how much a match has advanced the mission. It gives nothing else.</summary>
    const string Score = "adventure.score";

    AdventureFile file = null!;

    Calendar Calendar => Server.Feature<Calendar>();

    protected internal override void SetUp(Setup setup)
    {
        file = Server.Catalogue.Read<AdventureFile>(AdventureFile.Name);
        setup.Config("adventure", "default", file.config);
        setup.Version("adventureSwap", (PaymentAmount[])[.. file.firstSwapCost, .. file.swapCost]);
        for (var index = 0; index < file.steps.Length; index++)
            setup.Config("adventureStep", StepOf(index), new StepConfig { prizeId = PrizeIdOf(index), index = index });
        foreach (var (name, mission) in file.tiers.SelectMany(static tier => tier))
            setup.Mission(AdventureFile.Name, name, mission);
        setup.Check(() => file.Check(Server));
        setup.Reward(Score, static (_, reward, _) => [reward], static id => id == Score);
        setup.Module(AdventureData.Module, player => Calendar.IsOpenFor(player, Entry) ? DataOf(player) : null);
        setup.AdminOperation("CompleteAdventureMission", (player, _) => CompleteMission(player));
        setup.On<AppOpened>(opened => Welcome(opened.Player));
        setup.On<UnlockPointsRisen>(risen => Welcome(risen.Player));
        setup.On<MatchAdmission>(Admit);
        setup.On<MatchStarted>(Begin);
        setup.On<MatchPayout>(Count);
        setup.On<MatchAnnulled>(GiveBack);
    }

    /// <summary>For developers.</summary>
    public void CompleteMission(Caller player)
    {
        var progress = ProgressOf(player);
        progress.score = file.Mission(progress.mission).target;
    }

    [Call("Adventure_ChangeMission")]
    Adventure_ChangeMissionEventDataOutput ChangeMission(Caller player)
    {
        var progress = Open(player, isOver: false);
        player.Wallet.Pay(progress.swaps++ == 0 ? file.firstSwapCost : file.swapCost, because: "adventure:swap");
        Draw(progress);
        return new() { Data = DataOf(player) };
    }

    [Call("Adventure_DecreaseAttempts")]
    Adventure_DecreaseAttemptsEventDataOutput BuyAttempt(Caller player)
    {
        var progress = Open(player, isOver: true);
        player.Wallet.Pay(file.config.purchaseAttemptCurrencyCost, because: "adventure:attempt");
        progress.attempts--;
        return new() { Data = DataOf(player) };
    }

    [Call("Adventure_ResetMission")]
    Adventure_ResetMissionEventDataOutput Restart(Caller player)
    {
        Draw(Open(player, isOver: true));
        return new() { Data = DataOf(player) };
    }

    [Call("Adventure_RedeemStep")]
    Adventure_RedeemStepEventDataOutput Redeem(Caller player)
    {
        Calendar.Demand(player, Entry);
        var progress = ProgressOf(player);
        if (!IsDone(progress))
            throw new Refusal("missionNotDone");
        player.Wallet.Grant(PrizeOf(progress), Because(Calendar.At(Entry), progress));
        progress.step = (progress.step + 1) % file.steps.Length;
        progress.swaps = 0;
        Draw(progress);
        return new() { Data = DataOf(player) };
    }

    static string StepOf(int index) => $"step{index + 1}";

    static string PrizeIdOf(int index) => $"adventureStep{index + 1}";

    static string Because(Edition edition, AdventureProgress progress) => $"{edition.Id}:{StepOf(progress.step)}";

    /// <summary>The player's progress, for a change of the mission that only makes sense while it is not done.</summary>
    /// <param name="isOver">The change needs all attempts to be used.</param>
    AdventureProgress Open(Caller player, bool isOver)
    {
        Calendar.Demand(player, Entry);
        if (!Calendar.At(Entry).Play.Holds(Server.Now))
            throw new Refusal("adventureClosed") { Toast = "adventure_over" };
        var progress = ProgressOf(player);
        if (IsDone(progress))
            throw new Refusal("missionDone");
        if (isOver && HasAttempt(progress))
            throw new Refusal("attemptsLeft");
        return progress;
    }

    AdventureProgress ProgressOf(Caller player)
    {
        var progress = Calendar.Record<AdventureProgress>(player, Entry, (left, edition) =>
        {
            PayLeft(player, left, edition);
            left.former = null;
            player.Record<AdventureProgress>().former = left;
        });
        // A catalogue with other steps or missions begins the step anew.
        if (progress.step >= file.steps.Length || !file.Has(progress.mission))
        {
            progress.step = Math.Min(progress.step, file.steps.Length - 1);
            Draw(progress);
        }

        return progress;
    }

    /// <summary>What was done and not collected is paid when the edition is gone.</summary>
    void PayLeft(Caller player, AdventureProgress left, Edition edition)
    {
        if (file.Has(left.mission) && IsDone(left))
            player.Wallet.Grant(PrizeOf(left), Because(edition, left));
    }

    /// <summary>Another mission, from nothing.</summary>
    void Draw(AdventureProgress progress)
    {
        string[] choice = [.. file.tiers[file.steps[progress.step].tier].Keys.Where(name => name != progress.mission)];
        progress.mission = choice[Server.Chance.Next(choice.Length)];
        (progress.attempts, progress.score) = (0, 0);
        progress.number++;
    }

    bool IsDone(AdventureProgress progress) => progress.score >= file.Mission(progress.mission).target;

    bool HasAttempt(AdventureProgress progress) => progress.attempts < file.Mission(progress.mission).attempts;

    /// <summary>What the player was shown, even if the grade has risen since.</summary>
    RewardAmount[] PrizeOf(AdventureProgress progress) => file.PrizeOf(Math.Min(progress.step, file.steps.Length - 1), progress.shownGrade);

    void Admit(MatchAdmission admission)
    {
        if (!file.IsTable(admission.Table))
            return;
        if (!Calendar.IsOpenFor(admission.Player, Entry) || !Calendar.At(Entry).Play.Holds(Server.Now))
            admission.Refuse("adventureClosed");
        else if (ProgressOf(admission.Player) is var progress && (IsDone(progress) || !HasAttempt(progress)))
            admission.Refuse("noAttemptLeft");
    }

    void Begin(MatchStarted started)
    {
        if (!file.IsTable(started.Table))
            return;
        var progress = ProgressOf(started.Player);
        progress.attempts++;
        progress.matches[started.Match.matchId] = progress.number;
    }

    void Count(MatchPayout payout)
    {
        if (!file.IsTable(payout.Table))
            return;
        var progress = ProgressOf(payout.Player);
        if (progress.former is not { edition: { } past } former || !former.matches.ContainsKey(payout.Match.matchId))
            Count(payout, progress);
        else if (file.Has(former.mission) && !IsDone(former))
        {
            Count(payout, former);
            PayLeft(payout.Player, former, Calendar.Of(Entry, past));
        }
    }

    void Count(MatchPayout payout, AdventureProgress progress)
    {
        if (!progress.matches.Remove(payout.Match.matchId, out var number) || number != progress.number)
            return;
        var mission = file.Mission(progress.mission);
        var gain = Math.Clamp(mission.GainOf(payout.Result), 0, mission.target - progress.score);
        progress.score += gain;
        if (gain > 0)
            payout.Prize.Add(Amounts.Reward(Score, gain));
    }

    void GiveBack(MatchAnnulled annulled)
    {
        var progress = ProgressOf(annulled.Player);
        if (progress.matches.Remove(annulled.Match.matchId, out var number) && number == progress.number)
            progress.attempts--;
    }

    void Welcome(Caller player)
    {
        if (Calendar.IsOpenFor(player, Entry) && player.Once("adventureWelcome"))
            player.Wallet.Grant(file.welcome, because: "adventure:welcome");
    }

    AdventureData DataOf(Caller player)
    {
        var (progress, edition) = (ProgressOf(player), Calendar.At(Entry));
        var (mission, isDone, isNew) = (file.Mission(progress.mission), IsDone(progress), !progress.isJoined);
        (progress.shownGrade, progress.isJoined) = (player.Grade(), true);
        return new()
        {
            _id = Entry,
            phases =
            [
                edition.Visible.ToPhase("Visibility"), edition.Play.ToPhase("Play"),
                .. isDone ? [edition.Collect.ToPhase("Redeem")] : Array.Empty<TimeWindowPhase>(),
            ],
            stepId = StepOf(progress.step),
            iterationId = edition.Id,
            skin = file.skin,
            missionChangedCount = progress.swaps,
            isMissionChangableWithVideo = progress.swaps == 0,
            changeMissionCost = file.swapCost,
            sendJoinAnalytics = isNew,
            mission = new()
            {
                missionId = progress.mission,
                attempts = progress.attempts,
                maxAttempts = mission.attempts,
                score = progress.score,
                targetScore = mission.target,
                isCompleted = isDone,
                isFailed = !isDone && !HasAttempt(progress),
                prize = PrizeOf(progress),
            },
            stepPrizes =
            [
                .. file.steps.Select((_, index) =>
                    new StepPrize { prizeId = PrizeIdOf(index), prizes = file.PrizeOf(index, progress.shownGrade) }),
            ],
        };
    }

    sealed class AdventureProgress : EditionRecord
    {
        public int step;
        public string mission = "";

        /// <summary>The attempts that are used up, and what they have brought.</summary>
        public int attempts, score;

        /// <summary>How often this step's mission was exchanged.</summary>
        public int swaps;

        /// <summary>Counts the missions, so that a match adds to its own only.</summary>
        public int number;

        /// <summary>The open matches, each with the number of its mission.</summary>
        public Dictionary<string, int> matches = [];

        /// <summary>By which the prizes were reckoned that the player has seen.</summary>
        public int shownGrade;

        public bool isJoined;

        /// <summary>The progress in the edition before. The result of its last match may still wait on a device for its line.</summary>
        public AdventureProgress? former;
    }
}
