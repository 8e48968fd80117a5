namespace Harbinet.Tools.Touring;

/// <summary>Two days before the season ends, for a player who still has coupons, and the first visit after it.</summary>
sealed class Season : Leg
{
    public override RigOptions Start => new()
    {
        Now = new DateTime(2027, 5, 29, 9, 0, 0, DateTimeKind.Utc),
        Player = static player => player.Wallet.Add("seasonCoupons", 3, "test"),
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Reach("SeasonEndingPopup").See("season-ending", after: 3);
        rig.Relaunch(() => rig.Server.Advance(TimeSpan.FromDays(5)));
        you.Reach("HomePanel").See("coupons-lapsed", after: 2);
    }
}
