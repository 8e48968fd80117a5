using Harbinet.Account;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>Somebody new says whether there is a login, and makes one.</summary>
sealed class Welcome : Leg
{
    public override RigOptions Start => new() { IsNewPlayer = true, MeetsWelcome = true, Start = false };

    public override void Walk(Tourist you, GameRig rig)
    {
        rig.Launch(wait: false);
        you.Spot("accept").Wait(1).Tap("accept").Reach(ConnectWithSocialSceneController.SceneName).See("have-you-played")
            .Tap("guest").See("as-a-guest").Tap("login after all");
        you.FillLogin(rig, "milo");
        you.Reach(UserLogoutPopupUI.SceneName).See("new-login").Tap("confirm").Reach("TutorialChooser");
    }
}

/// <summary>A guest takes a login in the settings, and leaves it again.</summary>
sealed class Account : Leg
{
    public override RigOptions Start => new() { Player = static player => player.Wallet.Add("tokens", 11, "test") };

    public override void Walk(Tourist you, GameRig rig)
    {
        you.Tap("settings").Reach("SettingsPanel").Tap("account_tab".GetLocalization()).See("account")
            .Tap("connect").Spot("login-name").See("name-and-password");
        you.Tap("login-submit").See("no-name").Tap("login_enter".GetLocalization()).See("sign-in").Tap("login-code");
        you.Reach(GooglePlusMigrationPopupController.SceneName).See("account-code").Tap("close").Tap("connect");
        you.FillLogin(rig, "milo");
        you.Reach(UserLogoutPopupUI.SceneName).See("take-login").Tap("confirm").Reach("HomePanel");
        you.Tap("profile").Reach("MyProfile2Panel").See("profile-with-login").Back();
        you.Tap("settings").Reach("SettingsPanel").Tap("account_tab".GetLocalization()).See("account-with-login").Tap("connect");
        you.Reach(UserLogoutPopupUI.SceneName).See("sign-out").Tap("confirm").Reach("TutorialChooser");
        you.Open(GooglePlusMigrationPopupController.SceneName).See("players-of-this-device");
    }
}

/// <summary>A player who has come back with a code is asked to make a login.</summary>
sealed class BackWithCode : Leg
{
    public override RigOptions Start => new()
    {
        Player = static player =>
        {
            var codes = player.Server.Feature<Server.Accounts.AccountCodes>();
            codes.Use(codes.GiveTo(player));
        },
    };

    public override void Walk(Tourist you, GameRig rig) =>
        you.Reach(MigrationPopupSceneController.SceneName).See("back-with-code").Tap("later").Reach("HomePanel");
}

static class LoginTourist
{
    const string Password = "a long passphrase";

    public static void FillLogin(this Tourist you, GameRig rig, string name)
    {
        you.Spot("login-name").Wait(0.5);
        rig.Type("login-name", name);
        rig.Type("login-password", Password);
        rig.Type("login-again", Password);
        you.Tap("login-submit");
    }
}

/// <summary>What a player sees who brings everything from an earlier server.</summary>
sealed class Moving : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        Harbinet.Engine.SceneManager.Load("Gallery.Migration");
        you.Wait(1).Tap("With a login that fails").See("bring-your-things").Tap("ok").See("on-the-way", after: 0.3);
        you.Wait(2).Tap("ok").See("login-failed").Tap("ok").Wait(7).See("arrived");
    }
}
