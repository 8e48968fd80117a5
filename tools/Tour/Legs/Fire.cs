using Harbinet.Engine;
using Harbinet.Server.Tables;

namespace Harbinet.Tools.Touring;

/// <summary>The fire before, while and after it burns.</summary>
sealed class Fire : Leg
{
    // A fire begins at noon.
    static readonly DateTime Morning = new(2027, 3, 13, 9, 0, 0, DateTimeKind.Utc);

    public override RigOptions Start => new()
    {
        Coins = 5000,
        Now = Morning,
        Player = static player =>
        {
            player.Wallet.Add("tokens", 20, "test");
            player.Data.Set(UnlockPoints.Key, 36);
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.See("announced").Tap("fire").Reach("ShortEventsPopup").See("coming").Back();
        rig.Skip(TimeSpan.FromHours(4));
        rig.OnServer(static player => player.Data.Set("shortEventWinStreak", 2));
        you.Wait(3).Tap("fire").Reach("ShortEventsPopup").See("burning", after: 4).Back();
        rig.OnServer(static player => player.Data.Set("shortEventWinStreak", 3));
        you.Wait(1).Tap("fire").Reach("ShortEventsPopup").See("lit-and-longer", after: 4)
            .Tap("extend-fire").Reach("ShortEventsExtensionPopup").See("more-time")
            .Tap("buy").Reach("ShortEventsPopup").See("extended", after: 4);
        you.Tap("fire-main").See("chooser", after: 3);
        you.Open("Gallery.FireLit").See("match-that-lit-it", after: 8).Tap("continue").See("lit", after: 3);
        you.Open("Gallery.FireOut").See("match-that-lost-it", after: 8).Tap("continue").See("out", after: 3);

        Preferences.Delete("[SerializableShortEvent-End]ShortEventCoins");
        rig.Skip(TimeSpan.FromHours(20));
        you.Open("HomePanel").Reach("ShortEventsPopup").See("over", after: 3);
    }
}
