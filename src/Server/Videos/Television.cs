using Harbinet.Server.Resets;
using Harbinet.Server.Store;
using Harbinet.Sorvel;
using static Harbinet.Ads.TelevisionPurchasables;

namespace Harbinet.Server.Videos;

/// <summary>The daily ladder of videos, as purchasables. Games keep order and cooldown themselves; here they are enforced.</summary>
sealed class Television : Feature
{
    static readonly Schedule EveryDay = new() { calendar = "day" };

    readonly List<PurchasableEntry> steps = [];

    TelevisionStepEntry[] Entries => VideosFile.Of(Server).television;

    protected internal override void SetUp(Setup setup)
    {
        foreach (var (order, step) in Entries.Index())
        {
            if (step.videos < 1 || step.cooldown == "")
                throw Catalogue.Fault(VideosFile.Name, $"television[{order}]", "a step needs videos and a cooldown, if only \"0m\"");
            steps.Add(new()
            {
                id = $"televisionStep{order}", tags = [TelevisionTag, TelevisionStepTag], limit = 1, schedule = EveryDay,
                costs = [Amounts.Cost(Progress, step.videos)], rewards = step.rewards,
                properties = { ["order"] = order, ["cooldown"] = step.cooldown },
                IsAllowed = player => OpenStep(player) == order,
            });
        }

        steps.ForEach(setup.Feature<Shop>().Add);
        setup.Feature<Shop>().Add(new PurchasableEntry
        {
            id = "televisionWatch", tags = [TelevisionTag], costs = [Amounts.Cost("video." + Placement, 1)],
            rewards = [Amounts.Reward(Progress, 1)],
            IsAllowed = player => OpenStep(player) is { } order && player.Wallet.Balance(Progress) < Entries[order].videos,
        });
        // Games remember only the pauses that began on their device.
        setup.UserData(PauseEnd, "");
        setup.On<Purchased>(Pause);
        setup.On<CurrencyReset>(PayForgotten);
    }

    void Pause(Purchased sale)
    {
        var player = sale.Player;
        if (!steps.Contains(sale.Purchasable))
            return;
        player.Record<TelevisionProgress>().lastRedeemed = Server.Now;
        player.Data.Set(PauseEnd, EndOfPause(player, NextStep(player)));
    }

    /// <summary>Whoever has watched all videos of a step has been told that its prize is theirs.</summary>
    void PayForgotten(CurrencyReset reset)
    {
        var bought = reset.Player.Record<PurchaseCounts>().counts;
        if (reset.Id == Progress && steps.Find(step => bought.GetValueOrDefault(step.id)?.repeat != reset.Day) is { } open
            && reset.Lost >= open.costs[0].amount)
            reset.Player.Wallet.Grant(open.rewards, because: "television");
    }

    /// <summary>None while the next step cools down, and when all are redeemed.</summary>
    int? OpenStep(Caller player)
    {
        // Yesterday's videos don't count, whether or not the game has asked for the reset.
        Server.Feature<CurrencyResets>().Ensure(player);
        var order = NextStep(player);
        return order == 0 || (order > 0 && Server.Now >= EndOfPause(player, order)) ? order : null;
    }

    /// <summary>-1 when all are redeemed.</summary>
    int NextStep(Caller player) => steps.FindIndex(step => Server.Feature<Shop>().Remaining(player, step) > 0);

    DateTime EndOfPause(Caller player, int order) =>
        player.Record<TelevisionProgress>().lastRedeemed + (order > 0 ? Duration.Parse(Entries[order].cooldown) : TimeSpan.Zero);

    sealed class TelevisionProgress
    {
        public DateTime lastRedeemed;
    }
}
