using Harbinet.Home;
using Harbinet.MiniGames;
using Harbinet.Server.Competition;
using Harbinet.Server.Home;
using Harbinet.Server.Pass;
using Harbinet.Server.Resets;
using Harbinet.Server.Store;
using Harbinet.Server.Tables;

namespace Harbinet.Server.MiniGames;

/// <summary>
/// The peg board. Where the next ball lands is drawn ahead, since the game lets it fall there without waiting; other prizes for a video
/// leave that alone. What is left of an event is taken away when the player is next seen. If other dates have cut it short, that is good
/// for the next.
/// </summary>
sealed class Plinko : Feature
{
    const string Entry = "plinko", BallShop = "plinkoBalls";
    const string Ball = Goods.CurrencyPrefix + "plinkoPlay", Energy = Goods.CurrencyPrefix + "partial.plinkoPlay",
        Experience = Goods.CurrencyPrefix + "plinkoExp";

    static readonly PaymentAmount[] NewPrizes = [Amounts.Cost("video.plinko_changereward", 1)];

    PlinkoFile file = null!;

    Calendar Calendar => Server.Feature<Calendar>();

    protected internal override void SetUp(Setup setup)
    {
        file = Server.Catalogue.Read<PlinkoFile>(Entry);
        setup.Check(() =>
        {
            file.Check(Server);
            foreach (var balls in Server.Feature<Shop>().Entries.OfType<PurchasableEntry>()
                .Where(static entry => entry.Container?.id == BallShop))
                balls.IsAllowed = IsPlayable;
        });
        setup.Lapsing(Ball, player => Settled(player));
        setup.On<AppOpened>(opened => Settled(opened.Player));
        setup.On<MatchStarted>(GiveEnergy);
        setup.On<MatchAnnulled>(TakeEnergyBack);
    }

    [Call("Plinko_GetData")]
    NewPlinkoBaseDataOutput Show(Caller player) => Fill(player, new NewPlinkoBaseDataOutput());

    [Call("Plinko_Play")]
    NewPlinkoPlayDataOutput Drop(Caller player)
    {
        var progress = Playing(player);
        player.Wallet.Take(Ball, 1, because: Entry);
        var rewards = player.Wallet.Grant([PrizeIn(player, progress.set, progress.next)], because: $"{Entry}:{progress.next}");
        progress.next = DrawSlot();
        var board = file.boards[progress.board];
        if (player.Wallet.Balance(Experience) >= board.cost)
        {
            player.Wallet.Take(Experience, board.cost, because: Entry);
            player.Wallet.Grant(board.chest, because: $"{Entry}:board{progress.board}");
            progress.board = NextOf(progress.board);
        }

        return Fill(player, new NewPlinkoPlayDataOutput { rewards = rewards });
    }

    [Call("Plinko_ChangePrizes")]
    NewPlinkoBaseDataOutput ChangePrizes(Caller player)
    {
        var progress = Playing(player);
        if (!player.Wallet.CanPay(NewPrizes))
            throw new Refusal("noVideo");
        player.Wallet.Pay(NewPrizes, because: Entry);
        progress.set = (progress.set + 1) % file.sets.Length;
        return Fill(player, new NewPlinkoBaseDataOutput());
    }

    [Call("Plinko_SetTutorialDone")]
    NewPlinkoBaseDataOutput SetTutorialDone(Caller player)
    {
        player.Record<PlinkoLesson>().isDone = true;
        return Fill(player, new NewPlinkoBaseDataOutput());
    }

    T Fill<T>(Caller player, T answer) where T : NewPlinkoBaseDataOutput
    {
        var (progress, edition) = (ProgressOf(player), Calendar.At(Entry));
        var state = !Calendar.IsOpenFor(player, Entry) ? PlinkoState.Inactive
            : edition.Play.Holds(Server.Now) ? PlinkoState.Playable
            : edition.Visible.Holds(Server.Now) ? PlinkoState.Visible
            : PlinkoState.Inactive;
        answer.state = $"{state}";
        answer.tutorialDone = player.Record<PlinkoLesson>().isDone;
        if (state == PlinkoState.Inactive)
        {
            (answer.isEventReset, progress.wasReset) = (progress.wasReset, false);
            return answer;
        }

        answer.schedulePhases = [new Window(edition.Announced, edition.Start).ToPhase(NewPlinkoBaseDataOutput.Visible),
            edition.Play.ToPhase(NewPlinkoBaseDataOutput.Playable)];
        answer.maxBoardAmount = file.boards.Length;
        if (state == PlinkoState.Visible)
            return answer;
        answer.tableRewards = [.. file.energy.Select(static table =>
            new PlinkoTableReward { shortCode = table.Key, reward = Amounts.Reward(Energy, table.Value) })];
        answer.currentBoard = BoardOf(player, progress);
        return answer;
    }

    PlinkoBoard BoardOf(Caller player, PlinkoProgress progress) => new()
    {
        id = progress.board,
        currentPrizeSet = progress.set,
        nextPrizeIndex = progress.next,
        prizes = [.. file.sets[progress.set].Select((_, slot) => new PlinkoPrize { rewards = [PrizeIn(player, progress.set, slot)] })],
        nextUnlockTransaction = new()
        {
            id = NextOf(progress.board), costs = [Amounts.Cost(Experience, file.boards[progress.board].cost)],
            rewards = file.boards[progress.board].chest,
        },
    };

    int NextOf(int board) => (board + 1) % file.boards.Length;

    int DrawSlot() => Server.Chance.Pick([.. file.weights.Index()], static slot => slot.Item).Index;

    RewardAmount PrizeIn(Caller player, int set, int slot)
    {
        var prizes = file.sets[set][slot];
        return Array.Find(prizes, prize => CanUse(player, prize.id)) ?? prizes[^1];
    }

    bool CanUse(Caller player, string id) => id switch
    {
        Championship.Point => Calendar.IsOpenFor(player, "championship"),
        Stars.Id => Server.Feature<FeatureSwitches>().IsOn(player, nameof(FeatureBlockList.monthlyPass)),
        _ => true,
    };

    bool IsPlayable(Caller player) => Calendar.IsOpenFor(player, Entry) && Calendar.At(Entry).Play.Holds(Server.Now);

    PlinkoProgress Playing(Caller player)
    {
        Calendar.Demand(player, Entry);
        var progress = ProgressOf(player);
        return IsPlayable(player) ? progress : throw new Refusal("plinkoIsOver") { Toast = "plinko_over" };
    }

    PlinkoProgress ProgressOf(Caller player)
    {
        var progress = Settled(player);
        // The catalogue may have had more of them when the player came so far.
        (progress.board, progress.set) = (progress.board % file.boards.Length, progress.set % file.sets.Length);
        if (progress.next < 0 || progress.next >= file.weights.Length)
            progress.next = DrawSlot();
        return progress;
    }

    /// <summary>Asked before anything is granted, so that nothing of a new event goes with the rest of the last one.</summary>
    PlinkoProgress Settled(Caller player) => Calendar.Record<PlinkoProgress>(player, Entry, (_, edition) =>
    {
        if (!edition.IsCutShort)
            TakeWhatIsLeft(player);
    });

    void TakeWhatIsLeft(Caller player)
    {
        foreach (var currency in (string[])[Ball, Energy, Experience])
        {
            if (player.Wallet.Balance(currency) is not (> 0 and var left))
                continue;
            player.Wallet.Take(currency, left, because: Entry + ":over");
            player.Record<PlinkoProgress>().wasReset = true;
            if (currency == Ball)
                LapsedGoods.Note(player, currency, left);
        }
    }

    /// <summary>Games read the net change from the entry's transaction: 8 pieces and 3 more are 7 fewer, and a ball.</summary>
    void GiveEnergy(MatchStarted started)
    {
        var player = started.Player;
        if (!file.energy.TryGetValue(started.Table.shortCode, out var energy) || !IsPlayable(player))
            return;
        var (progress, due) = (Settled(player), energy * (long)started.Match.multiplier);
        var (pieces, balls, kept) = (player.Wallet.Balance(Energy), player.Wallet.Balance(Ball), Math.Min(progress.owed, due));
        progress.owed -= kept;
        started.Match.energyKept = kept;
        if (due > kept)
            player.Wallet.Grant([Amounts.Reward(Energy, due - kept)], because: started.Match.Because);
        started.Match.transaction.rewards =
        [
            .. started.Match.transaction.rewards,
            .. new[] { Amounts.Reward(Energy, player.Wallet.Balance(Energy) - pieces), Amounts.Reward(Ball, player.Wallet.Balance(Ball) - balls) }
                .Where(static change => change.amount != 0),
        ];
    }

    /// <summary>What has been played meanwhile is kept back from the next matches.</summary>
    void TakeEnergyBack(MatchAnnulled annulled)
    {
        var (player, match) = (annulled.Player, annulled.Match);
        var ball = Server.Goods.Currencies[Goods.NameOf(Energy, Goods.CurrencyPrefix)].maxValue;
        var given = match.transaction.rewards.Sum(reward =>
            reward.id == Energy ? reward.amount : reward.id == Ball ? reward.amount * ball : 0);
        if ((given == 0 && match.energyKept == 0) || match.started < Calendar.At(Entry).Start)
            return;
        var progress = Settled(player);
        var (pieces, balls) = (player.Wallet.Balance(Energy), player.Wallet.Balance(Ball));
        var left = balls * ball + pieces - given;
        progress.owed += match.energyKept + Math.Max(0, -left);
        var (ballsLeft, piecesLeft) = Math.DivRem(Math.Max(0, left), ball);
        player.Wallet.Take(Ball, balls - ballsLeft, match.Because);
        player.Wallet.Take(Energy, Math.Max(0, pieces - piecesLeft), match.Because);
        player.Wallet.Add(Energy, Math.Max(0, piecesLeft - pieces), match.Because);
    }

    sealed class PlinkoProgress : EditionRecord
    {
        public int board;
        public int set;

        /// <summary>The slot that the next ball lands in; below 0 until it is drawn.</summary>
        public int next = -1;

        /// <summary>Energy of matches that counted for nothing after all.</summary>
        public long owed;

        /// <summary>Until the next answer between two events has told it.</summary>
        public bool wasReset;
    }

    sealed class PlinkoLesson
    {
        public bool isDone;
    }

    internal sealed record PlinkoFile(double[] weights, RewardAmount[][][] sets, Board[] boards, Dictionary<string, long> energy)
    {
        public void Check(GameServer server)
        {
            if (weights is [] || sets is [] || sets.Any(set => set.Length != weights.Length || set.Any(static slot => slot is [])))
                throw Catalogue.Fault(Entry, "sets", "each has a prize for every weight");
            if (boards is [] || boards.Any(static board => board.cost < 1 || board.chest is []))
                throw Catalogue.Fault(Entry, "boards", "each needs a cost and a chest");
            foreach (var reward in sets.SelectMany(static set => set)
                .Concat(boards.Select(static board => board.chest)).SelectMany(static prizes => prizes))
                if (reward.amount < 1 || !server.Goods.IsReward(reward.id))
                    throw Catalogue.Fault(Entry, reward.id, "it is no reward");
            if (energy.Keys.FirstOrDefault(table => server.Feature<TableCatalogue>().Find(table) is null) is { } unknown)
                throw Catalogue.Fault(Entry, unknown, "there is no such table");
        }
    }

    /// <param name="cost">The experience that completes it.</param>
    internal sealed record Board(long cost, RewardAmount[] chest);
}
