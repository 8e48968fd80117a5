using Harbinet.Server;
using Harbinet.Server.Restaurant;
using Harbinet.Tools;

namespace Harbinet.Tests.Restaurant;

/// <summary>Whatever a player does in the tower, cut one message later each time: it happens whole or not at all.</summary>
public sealed class CutTowerTests
{
    /// <param name="Presses">The last one is what gets cut.</param>
    sealed record Deed(FloorPlan[] Floors, params string[] Presses);

    static readonly Dictionary<string, Deed> Deeds = new()
    {
        ["cook a dish"] = new([new()], "cook"),
        ["collect a dish"] = new([new() { Cooking = -1, DishesDone = 0 }], "collect dish"),
        ["buy a floor"] = new([new()], "build floor", "confirm"),
        ["open a floor"] = new([new(), new() { Building = -1 }], "open floor"),
        ["hire a cook"] = new([new(), new() { HasCook = false }], "cook's place", "hire", "hire cook"),
        ["move a cook"] = new([new(), new() { HasCook = false }], "cook's place", "cook 1", "move cook"),
    };

    public static IEnumerable<object[]> Cases =>
        from deed in Deeds.Keys from cut in Enum.GetValues<Cut>() select new object[] { deed, cut };

    [Theory]
    [Trait(DealtTests.Length, "8")]
    [MemberData(nameof(Cases))]
    public void HoweverItIsCutItIsPaidAndDoneOnceOrNotAtAll(string deed, Cut cut)
    {
        var (nothing, whole, _) = Do(Deeds[deed], int.MaxValue, cut);
        Assert.NotEqual(nothing, whole);
        for (var (point, wasCut) = (0, true); wasCut; point++)
        {
            (_, var outcome, wasCut) = Do(Deeds[deed], point, cut);
            Assert.True(outcome == whole || wasCut && outcome == nothing, $"Cut at message {point}: {outcome}");
        }
    }

    /// <summary>The message with that number is lost, in whichever direction it goes, and all after it.</summary>
    static (string Before, string After, bool WasCut) Do(Deed deed, int point, Cut cut)
    {
        using var rig = new GameRig(new()
        {
            Coins = 90_000,
            Player = player =>
            {
                player.Wallet.Add("tokens", 900, "test");
                player.Stock(5, "eggs", "butter", "potatoes", "cheese", "onion", "lettuce", "flour", "milk", "sugar");
                player.OpenRestaurant(deed.Floors);
            },
        });
        var (coins, tokens, stock) = rig.OnServer(Holds);
        var before = State();

        rig.Tap("restaurant_menu");
        rig.WaitFor("FoodPalaceV2DefaultPanel");
        rig.Run(2, MatchRoad.LongFrame);
        foreach (var button in deed.Presses[..^1])
            rig.Tap(button);
        rig.RunUntil(() => rig.Shows(deed.Presses[^1]) && rig.CanClick(rig.Find(deed.Presses[^1])));
        rig.Run(0.5);
        var messages = 0;
        rig.Line.Copies = _ => messages++ < point ? 1 : 0;
        rig.Click(deed.Presses[^1]);
        for (var waited = 0; waited < 12 && messages <= point; waited++)
            rig.Run(0.5, MatchRoad.LongFrame);
        rig.Line.Copies = null;
        if (messages > point)
        {
            rig.Suffer(cut);
            rig.Run(8, MatchRoad.LongFrame);
            rig.WaitUntilLoaded();
        }

        // What was begun is settled when the tower is asked for again.
        rig.Relaunch();
        Assert.Empty(rig.Server.Errors);
        return (before, State(), messages > point);

        string State() => rig.OnServer(player =>
        {
            var (palace, now) = (Tower.Of(player), Holds(player));
            var floors = palace.floors.Select(floor =>
                $"{floor.id} {floor.state} {floor.dishes_done} {floor.recipes.FirstOrDefault()?.state}");
            return $"{now.Coins - coins} coins, {now.Tokens - tokens} tokens, {now.Ingredients - stock} ingredients; {string.Join("; ", floors)}; "
                + string.Join(", ", palace.cooks.Select(static cook => cook.id));
        });
    }

    static (long Coins, long Tokens, long Ingredients) Holds(Caller player) =>
        (player.Wallet.Balance("coins"), player.Wallet.Balance("tokens"), player.Server.Feature<Pantry>().Total(player));
}
