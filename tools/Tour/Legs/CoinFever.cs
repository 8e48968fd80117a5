using Harbinet.Server.Tables;

namespace Harbinet.Tools.Touring;

/// <summary>A day in which the tables pay more, and the offer of some hours on top.</summary>
sealed class CoinFever : Leg
{
    static readonly DateTime Saturday = new(2027, 3, 13, 8, 0, 0, DateTimeKind.Utc);

    public override RigOptions Start => new()
    {
        Now = Saturday,
        Coins = 20_000,
        MeetsEvents = true,
        Player = static player => player.Data.Set(UnlockPoints.Key, 95),
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Reach("CoinsFeverStartInfoPopup").See("begun").Back().See("garland");
        you.FindTable("ZIVAZO_4").Wait(3).See("raised", after: 1).Tap("coin fever").See("why", after: 0.6).Tap("ZIVAZO_4").Wait(1);
        you.Back();
        rig.Skip(TimeSpan.FromHours(24));
        you.Open("HomePanel").Tap("fever offer").Reach("HomeOfferPopup").See("more-of-it", after: 3)
            .Pay("buy feverExtension").Reach("HomePanel").See("prolonged", after: 3);
    }
}
