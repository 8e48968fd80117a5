using Harbinet.Engine;

namespace Harbinet.Economy;

public sealed class ChestBundleData : Component
{
    public enum ChestType { Club, Tournament, DailyChest, Store }

    public enum AnimatorType { Redeem, Club }
}
