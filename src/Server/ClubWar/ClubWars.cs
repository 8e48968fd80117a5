using Harbinet.ClubWarTower.V2;
using Harbinet.Server.Clubs;
using Harbinet.Server.Resets;
using Harbinet.TowerClubWar.Server;

namespace Harbinet.Server.ClubWar;

/// <summary>
/// The war of the clubs. Swords are won at the tables and thrown at the enemy's four towers. Nothing runs when a war ends: its record
/// waits for the player, and what wasn't collected is paid when the next war's is read.
/// </summary>
sealed class ClubWars : Feature
{
    public const string Sword = "currency.clubWarSword";

    const string Because = "clubWar";

    /// <summary>No player is held up by this: a game shows an attack for longer.</summary>
    readonly Paces<string> paces = new(5, TimeSpan.FromSeconds(3));

    WarTimes? times;

    /// <summary>The view that was worked out last. It is good for the turn of its player.</summary>
    WarView? latest;

    internal WarFile Rules { get; private set; } = null!;

    WarClubs Clubs => Server.Feature<WarClubs>();

    WarNews News => Server.Feature<WarNews>();

    Calendar Calendar => Server.Feature<Calendar>();

    /// <summary>The war that isn't gone yet, else the next.</summary>
    internal WarTimes Times =>
        Calendar.At(WarTimes.Entry) is var war && war.Number == times?.Number ? times : times = WarTimes.Of(Calendar, war);

    /// <summary>The war for this player, up to now.</summary>
    /// <param name="known">Both sides as worked out for another member of either club.</param>
    internal WarView ViewOf(Caller player, WarSides? known = null)
    {
        var (now, isOpen, club) = (Times, Calendar.IsOpenFor(player, WarTimes.Entry), player.Club());
        var progress = ProgressIn(player);
        var seat = Clubs.SeatOf(player.Id, now.Number);
        // Whoever was in the roster at the end keeps that war, whatever club comes after it.
        var sides = !isOpen ? null
            : seat is { HasLeft: false } && seat.Club != club?.Id ? Clubs.SidesOf(seat.Club, null, now)
            : club is null ? null
            : known?.SeenBy(club.Id) ?? Clubs.SidesOf(club.Id, club, now);
        // The pairing that this look has caused gives the seat.
        seat ??= sides?.Enemy is null ? null : Clubs.SeatOf(player.Id, now.Number);
        return latest =
            new(player, now, progress, player.Record<WarLessons>(), isOpen, club is not null, sides, Current(player, seat, sides));
    }

    internal IEnumerable<TowerClubWarPersonalGoalStep> UnpaidGoals(WarView view) =>
        Rules.goals.Where(goal => goal.unlockPoints <= view.Score && !view.Progress.goalsPaid.Contains(goal.unlockPoints));

    internal RewardAmount[] Pay(WarView view, TowerClubWarPersonalGoalStep goal)
    {
        view.Progress.goalsPaid.Add(goal.unlockPoints);
        return view.Player.Wallet.Grant(goal.rewards, Because);
    }

    /// <returns>Nothing for a player who has done too little.</returns>
    internal RewardAmount[] PayChest(WarView view)
    {
        view.Progress.isChestPaid = true;
        return view.Player.Wallet.Grant(view.Chest(Rules), Because);
    }

    /// <returns>The shields that broke.</returns>
    internal int Throw(WarView view, int tower, int swords)
    {
        var (own, enemy, member) = (view.Sides!.Own, view.Sides.Enemy!, view.Seat!.Member);
        var broken = own.Throw(enemy, tower, swords, member.contribution);
        Keep(view);
        return broken;
    }

    /// <returns>What was added at each tower.</returns>
    internal int[] PutShields(WarView view, int count)
    {
        var added = view.Sides!.Own.PutShields(
            view.Sides.Own.TowerToShield(view.Sides.Enemy!)!.Value, count, view.Seat!.Member.contribution);
        Keep(view);
        return added;
    }

    /// <summary>Why the player can't attack that tower now; nothing if it's possible.</summary>
    internal string? ObstacleTo(WarView view, int tower, bool isShadow = false) =>
        view.CampaignState(isShadow) != ClubWarCampaignState.Running || view.WarState != ClubWarState.Ready
            ? "There is no battle for this player now."
        : tower is < 0 or >= TowerClubWarResponse.Towers ? "There is no such tower."
        : view.Sides!.Own.ShieldsAt(tower, view.Sides.Enemy!) > 0 ? "The club's own shields stand there."
        : tower == TowerClubWarResponse.SpecialTower && !view.Times.IsHappyHour(Server.Now)
            ? "That tower is closed outside the happy hours."
        : null;

    protected internal override void SetUp(Setup setup)
    {
        Rules = Server.Catalogue.Read<WarFile>(WarFile.Name);
        Rules.Check();
        setup.Config("towerClubWarV2", "default",
            new TowerClubWarConfigV2 { minScoreForPrize = Rules.MinScoreForPrize, swordMatchRewardInfo = Rules.swords });
        setup.Version("warShields", Rules.shields.cost);
        setup.Lapsing(Sword, player => ProgressIn(player));
        // So that the same start tells which swords have lapsed.
        setup.On<AppOpened>(opened => ProgressIn(opened.Player));
        // Without a club, "Collect" would lead to no chest.
        setup.On<ClubLeft>(left =>
        {
            if (ViewOf(left.Player) is { WarState: ClubWarState.ConcludedAndRedeemable } view)
                PayAll(view);
        });
        setup.Hourly(() => paces.Tidy(Server.Now));
        foreach (var call in (string[])[ClubWarData.GetDataCall, ClubWarData.AttackTowerCall, ClubWarData.PurchaseShieldsCall,
            ClubWarData.RedeemWarPrizeCall, ClubWarData.SetMatchmakingSeenCall, ClubWarData.SetTutorialDoneCall])
            setup.Standing(call, player => Describe(latest?.Player == player ? latest : ViewOf(player)));
    }

    [Call(ClubWarData.GetDataCall)]
    WarDeed GetData(Caller player)
    {
        News.Watch(ViewOf(player));
        return new();
    }

    [Call(ClubWarData.AttackTowerCall)]
    WarDeed Attack(Caller player, ClubWarAttack request)
    {
        if (!paces.Take(player.Id, Server.Now))
            throw Denied("These are too many attacks in a short time.");
        var (view, tower, swords) = (ViewOf(player), request.towerIndex, request.amount);
        if (ObstacleTo(view, tower) is { } obstacle)
            throw Denied(obstacle);
        if (swords < 1 || swords > player.Wallet.Balance(Sword))
            throw Denied($"The player hasn't {swords} swords to throw.");
        player.Wallet.Take(Sword, swords, Because);
        var broken = Throw(view, tower, swords);
        var rewards = PayGoals(view);
        News.Tell(view.Sides!, player);
        return new()
        {
            rewards = rewards,
            lastBattleResult = new() { swordScored = WarClub.At(tower, swords), shieldsBroken = WarClub.At(tower, broken) }
        };
    }

    [Call(ClubWarData.PurchaseShieldsCall)]
    WarDeed BuyShields(Caller player)
    {
        var view = ViewOf(player);
        if (view.CampaignState() != ClubWarCampaignState.Running || view.ShieldsPurchasability != TowerClubWarShieldPurchasability.Enabled)
            throw Denied($"Shields can't be bought: {view.ShieldsPurchasability}.");
        if (!player.Wallet.CanPay([Rules.shields.cost]))
            throw Denied("The player can't pay for shields.");
        player.Wallet.Pay([Rules.shields.cost], Because);
        var added = PutShields(view, Rules.shields.count);
        News.Tell(view.Sides!, player);
        return new() { shieldsAdded = added };
    }

    [Call(ClubWarData.RedeemWarPrizeCall)]
    WarDeed Redeem(Caller player)
    {
        var view = ViewOf(player);
        if (view.WarState != ClubWarState.ConcludedAndRedeemable)
            throw Denied("There is no war prize for this player now.");
        return new() { rewards = PayAll(view) };
    }

    [Call(ClubWarData.SetMatchmakingSeenCall)]
    WarDeed SetMatchmakingSeen(Caller player)
    {
        OpenFor(player).Progress.hasSeenMatchmaking = true;
        return new();
    }

    [Call(ClubWarData.SetTutorialDoneCall)]
    WarDeed SetTutorialDone(Caller player)
    {
        OpenFor(player).Lessons.isDone = true;
        return new();
    }

    RewardAmount[] PayAll(WarView view) => [.. PayGoals(view), .. PayChest(view)];

    RewardAmount[] PayGoals(WarView view) => [.. UnpaidGoals(view).ToArray().SelectMany(goal => Pay(view, goal))];

    static CallFailed Denied(string why) => new(why, CallFailure.Forbidden);

    WarView OpenFor(Caller player) =>
        ViewOf(player) is { IsOpen: true } view ? view : throw Denied("The war is not open for this player yet.");

    ClubWarData Describe(WarView view)
    {
        var record = new ClubWarData
        {
            matchmakingState = view.MatchmakingState,
            finalChest = view.Chest(Rules), finalChestPreview = Rules.ChestOf(view.Sides?.Own.logo.league ?? 0).warWonVgPrize,
        };
        view.Fill(record, Rules);
        // What a call has done stands beside this.
        (record.lastBattleResult, record.shieldsAdded) = (null!, null!);
        return record;
    }

    /// <summary>The roster shows names and pictures as they are now.</summary>
    WarSeat? Current(Caller player, WarSeat? seat, WarSides? sides)
    {
        // The record is made from the list of members, which has the player a second time.
        if (seat is null || sides?.OwnMembers.FindIndex(member => member.id == seat.Member.id) is not (>= 0 and var place))
            return seat;
        if (WarClubs.Renew(seat.Member, player))
            Clubs.Keep(Times.Number, seat.Member);
        sides.OwnMembers[place] = seat.Member;
        return seat;
    }

    /// <summary>What the player has done in the present war. The first look in a new one settles the last.</summary>
    WarProgress ProgressIn(Caller player) =>
        Calendar.Record<WarProgress>(player, WarTimes.Entry, (left, edition) => Settle(player, left, edition));

    void Keep(WarView view)
    {
        Clubs.Keep(view.Times.Number, view.Sides!.Own);
        Clubs.Keep(view.Times.Number, view.Seat!.Member);
    }

    /// <summary>
    /// Pays what a past war has left, once, and takes the swords that were for it. Those of one that was cut short are good for the next.
    /// </summary>
    void Settle(Caller player, WarProgress left, Edition edition)
    {
        var swords = edition.IsCutShort ? 0 : player.Wallet.Balance(Sword);
        player.Wallet.Take(Sword, swords, "clubWarOver");
        LapsedGoods.Note(player, Sword, swords);
        if (Clubs.SeatOf(player.Id, edition.Number) is not { } seat)
            return;
        var past = WarTimes.Of(Calendar, edition);
        var view = new WarView(player, past, left, new(), IsOpen: true, IsInClub: true, Clubs.SidesOf(seat.Club, null, past), seat);
        PayGoals(view);
        if (!left.isChestPaid)
            PayChest(view);
        Clubs.Release(player.Id, edition.Number);
    }
}

/// <summary>What a call has done in the war; nearly always nothing. How the war stands follows it in the answer.</summary>
sealed class WarDeed
{
    public LastBattleData lastBattleResult =
        new() { swordScored = new int[TowerClubWarResponse.Towers], shieldsBroken = new int[TowerClubWarResponse.Towers] };
    public int[] shieldsAdded = new int[TowerClubWarResponse.Towers];
    public RewardAmount[] rewards = [];
}
