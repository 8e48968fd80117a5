using Harbinet.Events;

namespace Harbinet.Server.Pass;

public sealed partial class MonthlyPass
{
    /// <summary>What the rules make of a player's pass at this moment.</summary>
    sealed class View(MonthlyPass rules, Caller player, OwnPass pass)
    {
        readonly long points = pass.frozen ?? player.Wallet.Balance(Points);
        readonly Edition month = rules.Server.Feature<Calendar>().Of("month", pass.month!.Value);
        PassPrizes? prizes;

        public Caller Player => player;

        public OwnPass Pass => pass;

        public Edition Month => month;

        /// <summary>The free chest that a video would open now: the next one, once its points are reached.</summary>
        public int? Unblockable =>
            OpenSteps is var next && next < Steps.Length && IsBlocked(next) && IsReached(next) && rules.Server.Goods.IsCost(Video)
                ? next
                : null;

        public IEnumerable<(Track Track, int Index)> OpenChests =>
            from track in Enum.GetValues<Track>()
            from index in Enumerable.Range(0, Steps.Length)
            where IsOpen(track, index)
            select (track, index);

        PassFile.Step[] Steps => rules.file.steps;

        /// <summary>By the date alone. The clock may show a day long before the month, on a machine that has lost its date.</summary>
        int OpenSteps => pass.gold || pass.frozen is not null
            ? Steps.Length
            : rules.file.openAtFirst + Math.Max(0, (int)(rules.Server.Now + Tolerance - month.Start).TotalDays);

        public bool IsOpen(Track track, int index) =>
            IsReached(index) && !IsBlocked(index) && IsOwned(track) && !pass.Redeemed(track).Contains(index);

        public RewardAmount[] PrizeOf(Track track, int index)
        {
            var step = Steps[index];
            return (prizes ??= new(rules.file, player, month.Start, pass.seed)).Of(
                track switch { Track.Free => step.free, Track.Gold => step.gold, _ => step.ultra }, index * 3 + (int)track);
        }

        public MonthlyPassStepContainer[] Show(Track track) =>
        [
            .. Steps.Select((step, index) => new MonthlyPassStepContainer
            {
                index = index,
                unlockPoints = step.unlockPoints,
                isUnlocked = IsReached(index),
                isRedeemed = pass.Redeemed(track).Contains(index),
                isRedeamable = IsOpen(track, index),
                isBlocked = IsBlocked(index),
                isUnblockable = track == Track.Free && Unblockable == index,
                unblockDate = Window.Write(month.Start.AddDays(Math.Max(0, index - rules.file.openAtFirst + 1))),
                generatedRewards = PrizeOf(track, index),
            }),
        ];

        bool IsReached(int index) => points >= Steps[index].unlockPoints;

        bool IsBlocked(int index) => index >= OpenSteps && !pass.opened.Contains(index);

        bool IsOwned(Track track) => track switch { Track.Free => true, Track.Gold => pass.gold, _ => pass.ultra };
    }
}
