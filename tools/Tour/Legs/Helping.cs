using Harbinet.Engine;
using Harbinet.Support;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>From the settings to questions, answers and a conversation, and the notice for players who may not write.</summary>
sealed class Helping : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        var picture = Path.Combine(Application.PersistentDataPath, "home.png");
        rig.Shot(picture);
        rig.Server.Command("answer", rig.UserId, "Good morning! Look here:", "--picture", picture);
        rig.Server.Command("answer", rig.UserId, "The coins are in your account.", "--link", "https://example.org/coins");
        you.Tap("settings", "settings_help".GetLocalization()).See("help-tab")
            .Tap("help").Reach(HelpDeskSceneController.SceneName).See("questions", after: 3);
        you.Tap("section cards").See("answers").Back().Tap("section scroll").See("deleting-an-account").Back();
        you.Tap("write").Reach("helpdesk_notice_popup").See("nobody-reads").Tap("confirm").Reach(HelpDeskSceneController.SceneName);
        rig.Type("message", "Thank you, I have found them.");
        you.Tap("send").See("conversation", after: 2).Tap("picture").See("picture").Tap("close picture");
        rig.Server.Command("ban", rig.UserId, "helpdesk", "7d");
        rig.Type("message", "One more question");
        you.Tap("send").Reach("helpdesk_banned_popup").See("muted").Tap("confirm").Reach(HelpDeskSceneController.SceneName);
        you.Tap("attach").Spot("folder up").See("file-picker").Back().Back().Spot("questions").Back();
    }
}

/// <summary>The prompts for a rating.</summary>
sealed class Rating : Leg
{
    public override RigOptions Start => new() { MeetsRating = true };

    public override void Walk(Tourist you, GameRig rig)
    {
        var model = ServiceLocator.RateUsV2DataModel;
        foreach (var (state, sight) in ((RatingState, string)[])
            [(RatingState.ShouldVoteAndRedeem, "rating-with-gift"), (RatingState.ShouldVoteNoRedeem, "rating")])
        {
            model.Initialize(new() { State = state, triggerId = "wins", iteration = 0 });
            model.GoToPopup("HomePanel");
            you.Reach(RateUsV2PopupSceneController.SceneName).See("do-you-like-it").Tap("yes").See(sight).Tap("close").Reach("HomePanel");
        }

        you.Open(RateUsPopupController.SceneName).See("older-rating", after: 2).Tap("close").Reach("HomePanel");
    }
}
