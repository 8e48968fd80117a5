using System.Text.Json.Nodes;
using Harbinet.Engine;
using Harbinet.Server;
using Harbinet.Server.Restaurant;
using Zivazo;

namespace Harbinet.Tools.RandomPlay.Corners;

/// <summary>The restaurant, the television, the safe, and wherever else a video pays.</summary>
sealed class Town : Corner
{
    public override string[] Ways =>
        ["restaurant_menu", "restaurant_menu", "restaurant_menu", "restaurant_menu",
            "television", "missions", "safe", "play", "offer icon"];

    public override string[] Screens =>
    [
        "FoodPalace", "food_palace", "Market", "Pantry", "Ingredient", "ChefChoose", "Television",
        "Safe", "DoubleWin", "Missions", "HomeOffer", "ChooseTableBundle", "Store",
    ];

    public override string[] Deeds => ["two hours less", "change dish", "dish", "cook", "build floor", "restaurant_", "hire"];

    public override Action[] Mishaps => [.. base.Mishaps, Hands.Resize, Hands.Resize, Hands.Minimise, Hands.Minimise];

    public override Action[] Pastimes => [Climb, Climb, Win];

    /// <summary>Videos are offered again and again.</summary>
    public override RigOptions Arrange(RigOptions usual) => usual with
    {
        Server = static server =>
        {
            server.Catalogue.Edit("videos", static file =>
            {
                foreach (var (placement, _) in file["dailyCaps"]!.AsObject().ToArray())
                    file["dailyCaps"]![placement] = 500;
            });
            server.Catalogue.Edit("bankrupt", static help => help["numFree"] = new JsonArray(1));
            server.Catalogue.Edit("restaurant", static file => (file["videos"]!["offered"], file["videos"]!["bonusesADay"]) = (1, 50));
        },
        Player = player =>
        {
            usual.Player!(player);
            player.OpenRestaurant([.. Enumerable.Range(0, Session.Chance.Next(1, 6)).Select(_ => new FloorPlan
            {
                Cooking = Session.Between(-0.5, 0.8), HasCook = Session.Happens(0.8),
                Dish = Session.Chance.Next(4), DishesDone = Session.Chance.Next(2, 20),
            })]);
        },
    };

    public override void Endow(Caller player)
    {
        player.Data.Set("tableUnlockPoints", 200L);
        player.Stock(Session.Chance.Next(1, 5), "eggs", "butter", "cheese", "flour",
            "sugar", "milk", "tomato", "oil", "fish", "lemon", "meat", "pepper");
    }

    /// <summary>Also those at which a dish gets ready.</summary>
    public override IEnumerable<DateTime> MomentsFor(Caller player) =>
        Tower.Of(player).floors.SelectMany(static floor => floor.recipes)
            .Select(static dish => dish.RedeemDate).Concat(base.MomentsFor(player));

    /// <summary>Scrolls to any floor of the tower.</summary>
    void Climb()
    {
        if (Session.Rig.Scene == "FoodPalaceV2DefaultPanel" && !BlackOverlayLoadingComponent.IsHeld)
            SceneManager.ActiveScene.FindComponent<ScrollRect>()?.VerticalNormalizedPosition = (float)Session.Between(0, 1);
        Session.Frame();
    }

    /// <summary>A doubled win is offered every few matches.</summary>
    void Win() => Session.Rig.OnServer(static player =>
        player.Data.Set("stat.total.matchesPlayed", player.Data.Number("stat.total.matchesPlayed") / 3 * 3 + 3));
}
