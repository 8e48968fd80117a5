using Harbinet.Robots;

namespace Harbinet.Bench;

/// <summary>What adventure and tournaments ask for.</summary>
static class Coupons
{
    /// <summary>What is kept back for the tables.</summary>
    const long Reserve = 10;

    public static bool Has(Robot robot) => robot.Balances.GetValueOrDefault("seasonCoupons") > 0
        || (robot.Balances.GetValueOrDefault("tokens") >= Reserve && robot.Buy("seasonCoupon4"));
}
