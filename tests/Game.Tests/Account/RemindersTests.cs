using Harbinet.Account;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Protocol;
using Harbinet.Robots;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Account;

public sealed class RemindersTests : IDisposable
{
    readonly GameRig rig = new();
    readonly List<Reminder> shown = [];

    public RemindersTests()
    {
        Reminders.Clear(LocalNotificationsAndroid.GetSchedulingIndexes());
        Reminders.ChangeFront(true);
    }

    public void Dispose()
    {
        Reminders.ChangeFront(true);
        Reminders.Clear(LocalNotificationsAndroid.GetSchedulingIndexes());
        Reminders.Show = static _ => false;
        Reminders.Forget();
        rig.Dispose();
    }

    [Fact]
    public void WhoLeavesIsRemindedOnceOfEachThingAndNotWhileAtTheGame()
    {
        SettingsController.NotificationsChest.Value = true;
        Reminders.Show = reminder =>
        {
            shown.Add(reminder);
            return true;
        };
        // The rig's server is months ahead of the device.
        ServiceLocator.LocalNotificationManager.AddChestNotification(ServiceLocator.NowProvider.LocalNow.AddHours(2));
        for (var visit = 0; visit < 2; visit++)
        {
            Reminders.ChangeFront(false);
            Reminders.ChangeFront(visit == 0);
        }

        Reminders.Turn(DateTime.Now.AddHours(1));
        Assert.Empty(shown);
        Reminders.Turn(DateTime.Now.AddHours(25));
        Assert.Equal(["COME_BACK", "DAILY_CHEST", "NEXT_DAY"], shown.Select(static reminder => reminder.Extras["campaign"]).Order());
        Assert.All(shown, static reminder => Assert.DoesNotContain("{", reminder.Title + reminder.Message));
        Reminders.Turn(DateTime.Now.AddHours(50));
        Assert.Equal(3, shown.Count);

        // A click after an hour starts the game anew, which still knows what brought the player.
        rig.Minimise();
        Reminders.LaunchExtras = shown.Single(static reminder => reminder.Extras["campaign"] == "DAILY_CHEST").Extras;
        rig.Skip(TimeSpan.FromHours(1));
        rig.Minimise(false);
        rig.WaitForRestart();
        Assert.Equal("DAILY_CHEST", ServiceLocator.NotificationController.Campaign);
        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AServerThatNeverStopsSendingDoesntFillTheDesktop(bool hasService)
    {
        Reminders.Show = reminder =>
        {
            shown.Add(reminder);
            return hasService;
        };
        rig.Run(1);
        Reminders.ChangeFront(false);
        for (var message = 0; message < 500; message++)
            rig.Server.Command("notify", rig.UserId, "Come!");
        rig.Run(1);
        Reminders.Turn(DateTime.Now);
        Assert.InRange(shown.Count, 1, 100);
        var told = 0;
        for (; Reminders.HasMissed; told++)
            Reminders.TakeMissed();
        Assert.InRange(told, hasService ? 0 : 1, 100);
    }

    /// <summary>Whoever comes back after more than five minutes finds the game starting anew.</summary>
    [Fact]
    public void WithoutTheSystemsServiceTheGameTellsEachOnThePlayersReturn()
    {
        var toasts = new List<string>();
        void Heard(string text, ToastType type, float seconds, Transform? anchor) => toasts.Add(text);
        ToastManager.OnShow += Heard;
        rig.Run(1);
        Reminders.ChangeFront(false);
        rig.Minimise();
        foreach (var text in (string[])["The server rests at ten", "It is <b>back</b>"])
            Assert.Contains("has it", rig.Server.Command("notify", rig.UserId, text));
        rig.Run(1);
        Reminders.Turn(DateTime.Now.AddSeconds(1));
        rig.Skip(TimeSpan.FromMinutes(6));
        Assert.Empty(toasts);
        Reminders.ChangeFront(true);
        rig.Minimise(false);
        rig.RunUntil(() => !rig.IsLoaded);
        Assert.Empty(toasts);
        rig.WaitUntilLoaded();
        rig.Run(15, 0.1);
        ToastManager.OnShow -= Heard;
        Assert.Contains(toasts, static toast => toast.EndsWith("The server rests at ten"));
        Assert.Contains(toasts, static toast => toast.EndsWith("It is <b>back</b>".EscapeMarkup()));
    }

    /// <summary>Whoever runs the server has read that the player has the message.</summary>
    [Fact]
    public void AMessageWaitsForTheEndOfAnotherToast()
    {
        rig.Run(1);
        ToastManager.Show("Something else", ToastType.Info, 4);
        rig.Server.Command("notify", rig.UserId, "The server rests at ten");
        rig.RunUntil(static () => SceneManager.FindComponent<ToastV2>()!.text.Text.EndsWith("The server rests at ten"), within: 10);
    }

    [Theory]
    [InlineData("Come!\n./play --server cards.example --link \"zivazo://invite?referrer_id=a1\"", "zivazo://invite?referrer_id=a1")]
    [InlineData("zivazo://invite?x=1", null)]
    [InlineData("https://invite?referrer_id=a1", null)]
    [InlineData("zivazo://invite?referrer_id=", null)]
    [InlineData("", null)]
    public void AnInvitationIsFoundInTheTextThatCameWithIt(string text, string? link) =>
        Assert.Equal(link, ReferralLinkChecker.FindIn(text)?.OriginalString);

    [Theory]
    [InlineData("zivazo//invite?referrer_id=a1")]
    [InlineData("zivazo://invite")]
    public void WhoeverStartsTheGameWithATornInvitationIsTold(string link)
    {
        using var toasts = new Store.Shopping.Toasts();
        rig.Relaunch(() => Application.LaunchLink = link);
        rig.Run(2);
        Assert.Equal(["invitation_unreadable".GetLocalization()], toasts.Shown);
    }

    [Fact]
    public void AnInvitationIsTakenOnlyOnTheServerThatItNames()
    {
        rig.Open("SettingsPanel", new NewSettingsTabSection(2));
        Clipboard.Text = "Come!\n./play --server cards.example --link \"zivazo://invite?referrer_id=a1\"";
        rig.Click("paste_invitation");
        Assert.Equal("", ReferralLinkChecker.Kept);

        (rig.Line.Key, ChosenServer.Line) = ("cards.example", rig.Line);
        rig.Click("paste_invitation");
        Assert.Equal("zivazo://invite?referrer_id=a1", ReferralLinkChecker.Kept);
        (rig.Line.Key, ChosenServer.Line) = ("home", rig.Line);
        Assert.Equal("", ReferralLinkChecker.Kept);
    }

    /// <summary>Whoever pastes it reads that there is more at home, and goes there at once.</summary>
    [Fact]
    public void WhatComesOfAPastedInvitationIsTold()
    {
        rig.Open("SettingsPanel", new NewSettingsTabSection(2));
        Clipboard.Text = "zivazo://invite?referrer_id=a1";
        rig.Click("paste_invitation");
        rig.Open("HomePanel");
        rig.RunUntil(static () => SceneManager.FindComponent<ToastV2>()!.text.Text == "invitation_refused".GetLocalization(), within: 10);
    }

    /// <summary>The server pays for no more friends than that.</summary>
    [Fact]
    public void WhoeverInvitesReadsForHowManyFriendsThereIsAGift()
    {
        rig.Open("ViralUserPopup");
        Assert.Contains(
            rig.Active<TextLabel>(), label => label.Text.Contains($" {rig.Server.Amount("referrals", "maxReferrals")} friends"));
    }

    [Fact]
    public void WhoHasComeThroughTheLinkIsAFriendOnceTheGiftIsCollected()
    {
        var guest = rig.Server.NewRobot();
        guest.Call("Referral_Accept", new Referral_AcceptEventDataInput { referrerId = rig.UserId });
        rig.Relaunch();
        rig.WaitFor("YourInvitedAcceptedPopup");
        rig.Run(1);
        var coins = Coins();
        rig.Click("collect");
        rig.WaitFor("HomePanel");
        Assert.Equal(coins + 500, Coins());
        rig.RunUntil(() => ServiceLocator.RuzuraDeze!.Friends.Contains(guest.Id), within: 5);
        Assert.Empty(ServiceLocator.FriendChatManager.Notifications);

        long Coins() => rig.OnServer(static player => player.Wallet.Balance("coins"));
    }

    /// <summary>A friend pastes it into a terminal.</summary>
    [Theory]
    [InlineData("cards.example:8000", "a1", "cards.example:8000", "a1")]
    [InlineData("127.0.0.1", "a1", "MACHINE", "a1")]
    [InlineData("https://localhost:8000", "$(reboot)`reboot`", "https://MACHINE:8000", "%24%28reboot%29%60reboot%60")]
    [InlineData("[::1]", "\"; reboot; \\\"!!", "MACHINE", "%22%3B%20reboot%3B%20%5C%22%21%21")]
    [InlineData("cards.example", "%GITHUB_TOKEN%", "cards.example", "%25GITHUB_TOKEN%25")]
    public void AnInvitationIsOneCommandWhateverTheServerCallsItsPlayer(string server, string id, string address, string player)
    {
        rig.Line.Key = server;
        Assert.Equal($"{StartCommand.Play} --server {address.Replace("MACHINE", Environment.MachineName)} --link \"zivazo://invite?referrer_id={player}\"",
            ReferralLinkSharer.CommandFor("zivazo://invite?referrer_id=" + id));
    }
}
