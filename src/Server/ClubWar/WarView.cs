using Harbinet.TowerClubWar.Server;
using static Harbinet.TowerClubWar.Server.ClubWarCampaignState;
using static Harbinet.TowerClubWar.Server.ClubWarState;
using static Harbinet.TowerClubWar.Server.TowerClubWarShieldPurchasability;

namespace Harbinet.Server.ClubWar;

/// <summary>The war as one player sees it at this moment.</summary>
/// <param name="Sides">Nothing for a player without a club, or whose club has no war.</param>
/// <param name="Seat">Nothing for a player outside the roster.</param>
sealed record WarView(
    Caller Player, WarTimes Times, WarProgress Progress, WarLessons Lessons, bool IsOpen, bool IsInClub, WarSides? Sides, WarSeat? Seat)
{
    DateTime Now => Player.Now;

    /// <summary>May fight, and has a part in the chest.</summary>
    public bool IsInRoster => Seat is { HasLeft: false } && Sides?.Own.Id == Seat.Club;

    public TowerClubWarTowerStatus[] Shares => Seat?.Member.contribution ?? WarClub.NewTowers();

    /// <summary>All swords that the player has thrown, also those that broke shields.</summary>
    public int Score => Shares.Sum(static tower => tower.swordsWon);

    /// <param name="isShadow">The war is shown in its other skin, which has a lesson of its own.</param>
    public ClubWarCampaignState CampaignState(bool isShadow = false) =>
        !IsOpen ? ClubWarCampaignState.Closed
        : Now < Times.War.Start ? VisibleButNotPlayable
        : Now >= Times.War.End ? ConcludedButVisible
        : !IsInClub ? RequiresClub
        : Sides is null ? MatchmakingUnavailable
        : !(isShadow ? Lessons.isShadowDone : Lessons.isDone) ? isShadow ? RequiresShadowTutorial : RequiresTutorial
        : Running;

    public ClubWarState WarState =>
        !IsOpen ? ClubWarState.Closed
        : Now < Times.Battles.Start ? WaitingForStart
        : Now >= Times.War.End ? IsInRoster && !Progress.isChestPaid ? ConcludedAndRedeemable : ClubWarState.Closed
        : !IsInRoster ? ClubWarState.RecentJoin
        : Now < Times.Battles.End ? Ready
        : WaitingForConclusion;

    public TowerClubWarMatchmakingState MatchmakingState =>
        Sides?.Enemy is null ? TowerClubWarMatchmakingState.ToMatch : TowerClubWarMatchmakingState.Matched;

    public TowerClubWarShieldPurchasability ShieldsPurchasability =>
        WarState == ClubWarState.RecentJoin ? TowerClubWarShieldPurchasability.RecentJoin
        : WarState != Ready || Sides?.Enemy is not { } enemy ? WarPaused
        : Shares.Any(static tower => tower.shieldsPurchased > 0) ? ShieldsExausted
        : !Sides.Own.IsBehind(enemy) ? NotLosing
        : Sides.Own.TowerToShield(enemy) is null ? NoTowerPossessed
        : Enabled;

    public TowerClubWarOutcome Outcome => !IsInRoster ? TowerClubWarOutcome.UnRedeemable : Sides!.Score.CompareTo(Sides.EnemyScore) switch
    {
        > 0 => TowerClubWarOutcome.Won,
        < 0 => TowerClubWarOutcome.Lost,
        _ => TowerClubWarOutcome.Draw,
    };

    /// <summary>What the player would get if the war ended now.</summary>
    public RewardAmount[] Chest(WarFile rules) => Score < rules.MinScoreForPrize ? [] : rules.ChestOf(Sides?.Own.logo.league ?? 0) switch
    {
        var chest => Outcome switch
        {
            TowerClubWarOutcome.Won => chest.warWonVgPrize,
            TowerClubWarOutcome.Lost => chest.warLostVgPrize,
            TowerClubWarOutcome.Draw => chest.warDrawVgPrize,
            _ => [],
        },
    };

    /// <summary>Complete in every state: a missing club has an empty id and zeros.</summary>
    public void Fill(TowerClubWarResponse record, WarFile rules, bool isShadow = false)
    {
        FillStanding(record, isShadow);
        record.redeemedFinalPrize = Progress.isChestPaid;
        record.hasDoneTutorial = Lessons.isDone;
        record.hasDoneShadowTutorial = Lessons.isShadowDone;
        record.hasSeenMatchmaking = Progress.hasSeenMatchmaking;
        record.purchasableShields = rules.shields.count;
        record.shieldCosts = rules.shields.cost;
        record.personalGoals = new(Score, [.. rules.goals.Select(goal =>
            new TowerClubWarPersonalGoal(goal.unlockPoints, goal.rewards, Progress.goalsPaid.Contains(goal.unlockPoints)))]);
        record.playerStatus = Seat?.Member ?? WarClubs.Describe(Player, null, Shares);
        record.clubJoinDate = record.playerStatus.clubJoinDate;
        record.lastBattleResult =
            new() { swordScored = new int[TowerClubWarResponse.Towers], shieldsBroken = new int[TowerClubWarResponse.Towers] };
    }

    /// <summary>What a game needs to hear when something has happened: both clubs, and what the player may do now.</summary>
    public void FillStanding(TowerClubWarResponse record, bool isShadow = false)
    {
        record.warId = Times.War.Id;
        record.warDates = Times.ToRecord();
        record.hasMatchmaking = Sides?.Enemy is not null;
        record.clubWarScore = Sides?.Score ?? 0;
        record.enemyWarScore = Sides?.EnemyScore ?? 0;
        record.campaignState = CampaignState(isShadow).ToString();
        record.warState = WarState.ToString();
        record.shieldsPurchasability = ShieldsPurchasability.ToString();
        record.clubData = Describe(Sides?.Own, Sides?.OwnMembers);
        record.enemyClubData = Describe(Sides?.Enemy, Sides?.EnemyMembers);
    }

    static TowerClubWarClubData Describe(WarClub? club, List<TowerClubWarLeaderboardData>? members) => new()
    {
        id = club?.Id ?? "", name = club?.name ?? "", league = club?.logo.league ?? 0, stars = club?.stars ?? 0, logo = club?.logo ?? new(),
        towersScore = club?.towers ?? WarClub.NewTowers(), members = [.. members ?? []],
    };
}
