using Harbinet.Engine;
using Harbinet.Sorvel.Purchasing;
using Harbinet.Support;
using Harbinet.Tools;
using Harbinet.Ui;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Support;

public sealed class DeveloperTests
{
    const string ServerChoice = "SorvelConnectionDatabase_CurrentSetName";

    static readonly RigOptions AsDeveloper =
        new() { Player = static player => player.Server.ChangeSettings(settings => settings.developers.Add(player.Id)) };

    [Fact]
    public void OnlyThePasswordOpensTheDevelopersPanel()
    {
        using var rig = new GameRig(AsDeveloper);
        OpenPanel(rig);
        rig.Type("password field", "guess");
        rig.Click("open");
        Assert.False(rig.Shows("player"));
        rig.Type("password field", rig.Server.Settings.adminPassword);
        rig.Click("open");
        rig.Run(0.5);
        Assert.True(rig.Shows("player"));

        var coins = ServiceLocator.RuzuraDeze!.Coins;
        rig.Type("coins", "250");
        rig.Click("Add coins");
        rig.RunUntil(() => ServiceLocator.RuzuraDeze!.Coins == coins + 250);
        Assert.DoesNotContain(rig.Server.Settings.adminPassword, string.Join('\n', rig.Logged));
    }

    [Fact]
    public void TheControlsDoWhatTheySay()
    {
        using var rig = new GameRig(AsDeveloper);
        OpenPanel(rig);
        rig.Type("password field", rig.Server.Settings.adminPassword);
        rig.Click("open");
        rig.Run(0.5);
        foreach (var (what, currency) in new[]
            { ("tokens", "tokens"), ("coupons", "seasonCoupons"), ("pass points", "passPoints"), ("ingredients", "ingredient.eggs") })
        {
            var before = rig.OnServer(player => player.Wallet.Balance(currency));
            rig.Type(what, "3");
            rig.Click($"Add {what}");
            rig.RunUntil(() => rig.OnServer(player => player.Wallet.Balance(currency)) == before + 3);
            rig.Run(0.5);
        }

        rig.Type("grade", "2");
        rig.Click("Set grade");
        rig.RunUntil(() => ServiceLocator.RuzuraDeze!.Grade == 2);
        rig.Run(0.5);

        rig.Click("groups");
        rig.Tap("Add an audience");
        rig.Run(0.5);
        rig.Type("audience", "testers");
        rig.Click("edit");
        rig.Click("Set audiences");
        rig.RunUntil(() => Services.Get<ISorvelPurchasing>().GetPurchasableCached("testersOffer") is not null);
        rig.Tap("active");
        rig.Click("Set group and restart");
        rig.RunUntil(() => rig.IsLoaded && ServiceLocator.AbTests.GetValueOrDefault("ratingPrompt") == "active");
        Assert.Contains("testers", ServiceLocator.Audiences);
        Assert.Empty(rig.Errors);
    }

    [Theory]
    [InlineData("Win", 1)]
    [InlineData("Lose", -1)]
    [InlineData("Draw", 0)]
    public void ADeveloperEndsTheTestMatchAtWill(string button, int change)
    {
        using var rig = new GameRig(AsDeveloper with { Start = false });
        Preferences.SetString(ServerChoice, "QA");
        rig.Launch(wait: false);
        rig.RunUntil(() => SceneManager.FindObject("Restart to QA") is not null);
        rig.Click("Restart to QA");
        rig.WaitUntilLoaded();
        rig.WaitFor("HomePanel");

        var (before, ended) = (ServiceLocator.RuzuraDeze!.Coins, false);
        ServiceLocator.UserManager!.MatchEnded += (_, _) => ended = true;
        StartDebugMatch.StaticStartDebugMatch();
        rig.RunUntil(() => rig.Shows("force Win"));
        rig.RunUntil(() => Hand.Length == 8);
        Assert.Equal([2, 3, 4, 5, 7, 11, 15, 23], Hand);

        rig.Click($"force {button}");
        rig.RunUntil(() => ended);
        rig.Run(1);
        // A draw gives the stake back.
        Assert.Equal(change, Math.Sign(ServiceLocator.RuzuraDeze!.Coins - before));
        Assert.Empty(rig.Errors);
    }

    [Fact]
    public void WhoeverChoseAServerThatIsNotThereFindsTheWayBackToTheSameAccount()
    {
        using var rig = new GameRig(AsDeveloper);
        var (account, servers) = (rig.UserId, Services.Get<ISorvelConnectionDatabase>());
        servers.SetCustomParameters("Mine", new(port: 1));
        var chooser = new SceneObject("chooser").AddComponent<BackendSelectorUI>(it =>
            it.dropdown = Kit.DropDownList()(new SceneObject("list").Transform).GetComponent<DropDown>()!);
        chooser.dropdown.Choose(chooser.dropdown.Options.ToList().IndexOf("Mine"));
        Assert.Contains("Mine", servers.SetNames);

        rig.Relaunch(wait: false);
        rig.RunUntil(() => SceneManager.FindObject("Restart to Live") is not null);
        // Another server asks about usage statistics first.
        rig.Run(1);
        if (rig.Shows("save"))
            rig.Click("save");
        rig.Tap("Restart to Live");
        rig.RunUntil(() => rig.IsLoaded);
        Assert.Equal((account, "Live"), (rig.UserId, Services.Get<ISorvelConnectionDatabase>().CurrentSetName));
    }

    static void OpenPanel(GameRig rig)
    {
        rig.WaitFor("HomePanel");
        rig.Tap("settings");
        rig.WaitFor("SettingsPanel");
        rig.Settle();
        rig.Click("settings_help".GetLocalization());
        rig.Tap("admin");
        rig.WaitFor("AdminPanel");
        rig.Settle();
    }

    static int[] Hand => GameLoop.Instance.OrNull()?.Game is { } game ? [.. game.GameState.players[0].Hand.cardList.Order()] : [];
}
