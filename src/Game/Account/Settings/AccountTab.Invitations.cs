namespace Harbinet.Account;

static partial class AccountTab
{
    static IEnumerable<Element> InvitationRows() =>
    [
        Row("glyphs/link", "invite_row", static () => ServiceLocator.NavigationSystem.EnqueueNavigation(Social.ViralUserPopupController.SceneName)),
        Row("glyphs/paste", "paste_invitation", PasteInvitation),
    ];

    /// <summary>The clipboard is read only now that the player asks for it.</summary>
    static void PasteInvitation()
    {
        if (ReferralLinkChecker.FindIn(Clipboard.Text) is not { } link)
        {
            ToastManager.ShowLocalized("invitation_unreadable", ToastType.Error, ToastSeconds);
            return;
        }

        ReferralLinkChecker.Kept = link.OriginalString;
        // The home, where invitations are answered, takes it when the player is back there.
        ServiceLocator.CloudDynamicLinkReceiver.DynamicLinkReceived(link);
        ToastManager.ShowLocalized("invitation_taken", ToastType.Info, ToastSeconds);
    }
}
