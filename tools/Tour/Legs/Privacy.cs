using Harbinet.AccountDeletion;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>
/// The first start on somebody else's server, with its terms and choices, up to the wish to have everything erased again.
/// </summary>
sealed class Privacy : Leg
{
    public override RigOptions Start => new() { MeetsWelcome = true, Start = false };

    public override void Walk(Tourist you, GameRig rig)
    {
        rig.Line.Key = "cards.example.org";
        rig.Launch(wait: false);
        you.Spot("accept").See("terms").Tap("terms").Spot("Legal reader").See("terms-of-use", after: 2).Tap("close");
        you.Tap("privacy").Spot("Legal reader").See("privacy-notice", after: 2).Tap("close").Tap("accept");
        you.Spot("save").See("privacy-choices").Tap("consent_statistics", "save")
            .Reach(Harbinet.Account.ConnectWithSocialSceneController.SceneName).Tap("guest", "go on").Reach("HomePanel");

        you.Tap("settings").Reach("SettingsPanel").Tap("account_tab".GetLocalization()).See("account-tab")
            .Tap("privacy_choices").Spot("save").See("choices-again").Tap("save");
        you.Tap("legal_privacy").Spot("Legal reader").Wait(2).Tap("close");
        you.Tap("AccountDeletion_Row").Reach(AccountDeletionController.SceneName).See("delete")
            .Tap("explain").See("guest").Tap("understood", "continue");
        you.See("reasons").Tap("StopPlaying").See("a-reason").Tap("answer").See("last-question").Tap("delete");
        you.Spot("keep").See("deletion-pending", after: 3).Tap("keep").Reach("HomePanel");
    }
}

/// <summary>A system that asks its players whether they may be followed.</summary>
sealed class Tracking : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        Harbinet.Engine.SceneManager.Load("Gallery.Tracking");
        you.Tap("ask").See("explanation").Tap("accept").Spot("refuse").See("the-system-asks").Tap("refuse");
        you.Tap("sign in").Spot("login-name").See("the-limited-login");
    }
}
