using Harbinet.ClubWars;
using Harbinet.Engine;
using Harbinet.Robots;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Competition;

/// <summary>The war over eggs, and the invitation to a club.</summary>
public sealed class EggBasketTests
{
    [Fact]
    public void AStolenEggFliesAndTheBasketsRememberTheirs()
    {
        using var stage = new HeadlessStage(540, 960);
        Preferences.UseMemory();
        SceneManager.Load("Gallery.ClubWarBaskets");
        stage.Run(1);
        var baskets = stage.Active<EggsContainer>().ToDictionary(static basket => basket._containerId);
        Assert.Equal([9, 3, 7], new[] { "common", "mine", "theirs" }.Select(Shown));

        stage.Click("steal eggs");
        stage.Run(12);
        Assert.Equal((4, 6, 6), (Shown("mine"), Shown("theirs"), baskets["theirs"].cachedEggContained));
        stage.Click("win eggs");
        stage.Run(12);
        Assert.Equal((5, 9, 29), (Shown("mine"), Shown("common"), baskets["common"].cachedEggContained));
        var looks = Looks("mine");
        baskets["mine"].Initialize(9);
        Assert.All(looks.Zip(Looks("mine")), static pair => Assert.True(pair.First is null || pair.First == pair.Second));

        baskets["theirs"].Initialize(0);
        Assert.Null(baskets["theirs"].GetOccupiedSpot());
        stage.Click("steal eggs");
        stage.Run(12);
        Assert.Equal(9, Shown("mine"));

        List<Sprite?> Looks(string id) => [.. baskets[id]._eggSockets.Select(static socket => socket!.sprite)];
        int Shown(string id) =>
            baskets[id]._eggSockets.Count(static socket => socket is { sprite: not null, SceneObject.ActiveSelf: true });
    }

    [Fact]
    public void WhoeverComesBackWithAClubIsLedToTheWar()
    {
        using var rig = new GameRig(new()
        {
            Size = (540, 960), Now = new(2027, 3, 11, 3, 0, 0, DateTimeKind.Utc),
            Player = static player => player.Data.Set("tableUnlockPoints", 140),
        });
        rig.Open("Gallery.ClubWarBaskets");
        rig.Click("only for clubs");
        rig.WaitFor(GenericClubSubscriptionSceneController.SceneName);
        rig.Click("info");
        rig.WaitFor("ClubWarRulesInfoPopup");
        rig.Run(1);
        rig.Back();
        rig.WaitFor(GenericClubSubscriptionSceneController.SceneName);
        rig.Run(4);
        Assert.Equal(GenericClubSubscriptionSceneController.SceneName, rig.Scene);

        rig.Click("find a club");
        rig.WaitFor("ClubPanel");
        ServiceLocator.ClubManager.Join(rig.Server.NewClubRobot("Ines").FoundClub("Lantern Aces").id,
            static _ => ServiceLocator.ClubManager.ReloadClub(userDetails: true).Forget());
        rig.RunUntil(static () => ServiceLocator.RuzuraDeze!.IsInClub);
        rig.Run(2);
        rig.Back();

        // The war explains itself first.
        rig.WaitFor("DefaultInfoPopup");
        Assert.NotNull(SceneManager.Find("ClubWarV2Panel"));
        Assert.Empty(rig.Errors);
    }
}
