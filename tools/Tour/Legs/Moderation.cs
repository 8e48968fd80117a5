using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>What a player sees of bans and warnings, none of which needs a restart.</summary>
sealed class Moderation : Leg
{
    public override void Walk(Tourist you, GameRig rig)
    {
        rig.Server.Command("ban", rig.UserId, "play", "12h");
        rig.Server.Command("warn", rig.UserId, "private_chat_abuse");
        you.Tap("news").Reach("NewsPopup").See("news").Back();

        var (bans, end) = (ServiceLocator.BanSystemDataModel, ServiceLocator.NowProvider.UtcNow.AddHours(40));
        bans.ShowBanPopup(end, navigateBack: true);
        you.Reach("WarningPopup").See("own-ban").Tap("confirm").Reach("HomePanel");
        bans.ShowOtherBannedPopup(end, navigateBack: true);
        you.Reach("WarningPopup").See("friend-ban").Tap("confirm").Reach("HomePanel");
        rig.Server.Command("ban", rig.UserId, "chat", "12h");
        you.Wait(0.5);
        bans.RefusesChat();
        you.See("closed-chat", after: 0.6);
        bans.ShowBanPopup(end.AddYears(150), navigateBack: true);
        you.Reach("WarningPopup").See("for-ever");
    }
}
