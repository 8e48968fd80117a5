using Harbinet.Robots;

namespace Harbinet.Bench;

/// <summary>Wins items at the factory's table, and keeps its three presses busy.</summary>
sealed class FactoryHand(LocalServer server, Robot robot, Random luck, Attendance events)
{
    public bool Play()
    {
        if (!events.IsOn("factory") || !PlayedMatch.To301(server, robot, "FACTORY_ZIVAZO", wins: luck.Next(2) == 0))
            return false;
        events.Join("factory");
        Tend();
        return true;
    }

    public void Tend()
    {
        foreach (var press in (string[])["large", "medium", "small"])
            foreach (var call in (string[])["CouponFactory_RedeemRecipe", "CouponFactory_StartRecipe"])
                robot.Try(call, new { slotId = $"conversionSystemSlot.couponFactory.{press}" });
    }
}
