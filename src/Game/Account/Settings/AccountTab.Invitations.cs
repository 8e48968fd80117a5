namespace Harbinet.Account;

static partial class AccountTab
{
    static IEnumerable<Element> InvitationRows() =>
    [
        Row("glyphs/link", "invite_row",
            static () => ServiceLocator.NavigationSystem.EnqueueNavigation(Social.ViralUserPopupController.SceneName)),
        Row("glyphs/paste", "paste_invitation", PasteInvitation),
    ];

    /// <summary>The clipboard is read only now that the player asks for it.</summary>
    static void PasteInvitation()
    {
        var text = Clipboard.Text;
        if (ReferralLinkChecker.FindIn(text) is not { } link)
        {
            ToastManager.ShowLocalized("invitation_unreadable", ToastType.Error, ToastSeconds);
            return;
        }

        // The server at home doesn't know who has sent it.
        if (ChosenServer.Address is null && text.Contains("--server", StringComparison.Ordinal))
        {
            ToastManager.ShowLocalized("invitation_elsewhere", ToastType.Info, ToastSeconds);
            return;
        }

        ReferralLinkChecker.Kept = link.OriginalString;
        // The home, where invitations are answered, takes it when the player is back there.
        ServiceLocator.CloudDynamicLinkReceiver.DynamicLinkReceived(link);
        ToastManager.ShowLocalized("invitation_taken", ToastType.Info, ToastSeconds);
    }
}
