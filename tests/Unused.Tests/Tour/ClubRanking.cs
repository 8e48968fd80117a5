using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Groups;
using Harbinet.Server.Home;
using Harbinet.Tools;
using Harbinet.Tools.Touring;
using Zivazo;

namespace Harbinet.Tests;

/// <summary>The clubs by their dishes, the player's own among them.</summary>
sealed class ClubRanking : Leg
{
    public override RigOptions Start => new()
    {
        Player = static player =>
        {
            player.Data.Set("tableUnlockPoints", 70);
            player.Server.Feature<FeatureSwitches>().Set(player, "clubs", true);
        },
    };

    public override void Walk(Tourist you, GameRig rig)
    {
        string[] clubs = [.. new[] { "Salt and Pepper", "Les Capots", "Night Owls", "Trèfle d’or" }.Select(name =>
            rig.Server.NewClubRobot().FoundClub(name).id)];
        _ = ServiceLocator.Clubs.JoinRequest(rig.Server.NewClubRobot("Ines", "bun").FoundClub("Lantern Aces").id);
        rig.Server.Run(core =>
        {
            var (season, scores) = (core.Feature<Calendar>().At("season").Number, core.Feature<Scores>());
            foreach (var (place, id) in clubs.Index())
                scores.Add("clubDishes", season, id, 0, 400 - place * 70);
        });
        you.Wait(1).Open("Gallery.ClubRanking").Tap("rank").See("ranking", after: 2);
    }
}
