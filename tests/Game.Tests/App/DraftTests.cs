using Harbinet.Account;
using Harbinet.AccountDeletion;
using Harbinet.Club;
using Harbinet.Engine;
using Harbinet.Robots;
using Harbinet.Server;
using Harbinet.Server.Home;
using Harbinet.Server.Tables;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.App;

public sealed class DraftTests
{
    static void OpenClubs(Caller player)
    {
        player.Data.Set(UnlockPoints.Key, 60);
        player.Wallet.Add("tokens", 20, because: "test");
        player.Server.Feature<FeatureSwitches>().Set(player, "clubs", true);
    }

    /// <param name="first">What is pressed before the field can be used.</param>
    [Theory]
    [InlineData("AvatarChooserPopup", "name field", "edit name")]
    [InlineData("CreateClubPopup", "club name")]
    [InlineData(ClubDailyMessagePopupController.SceneName, "message text")]
    [InlineData(GooglePlusMigrationPopupController.SceneName, "code")]
    [InlineData(AccountDeletionController.SceneName, "other", "continue")]
    public void WhatIsHalfTypedOutlastsAnotherPopupButNotItsOwn(string popup, string field, string? first = null)
    {
        using var rig = new GameRig(new() { Player = OpenClubs });
        if (popup == ClubDailyMessagePopupController.SceneName)
        {
            rig.NewTwin().FoundClub("Night Owls");
            ServiceLocator.ClubManager.Renew().Forget();
            rig.RunUntil(static () => ClubDailyMessagePopupController.CanEdit, within: 5);
        }

        Open();
        var before = Text();
        if (first is not null)
            rig.Click(first);
        rig.Type(field, "Half of");
        rig.Open("NewsPopup");
        rig.Back();
        Assert.Equal((popup, "Half of"), (rig.Scene, Text()));
        if (!rig.Shows(field))
            rig.Click(first!);
        rig.Click(field);
        rig.Press(Key.End);
        Keyboard.Type(" it");
        rig.Step();
        Assert.Equal("Half of it", Text());

        rig.Back();
        rig.Back();
        Open();
        Assert.Equal(before, Text());

        void Open() => rig.Open(popup, popup == "CreateClubPopup" ? new CreateClubIconContext { cachedMinDivision = 1 } : null);

        string Text() => rig.Find(field).GetComponent<InputField>()!.Text;
    }
}
