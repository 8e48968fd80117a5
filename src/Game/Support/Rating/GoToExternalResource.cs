using System.Collections;

namespace Harbinet.Support;

/// <summary>
/// What follows when a player has rated the game: the store's page if they like it, a mail if not. Where the server
/// names no address, it thanks.
/// </summary>
public sealed class GoToExternalResource : Component
{
    const string mailSubjectKey = "rateus_email_subject", mailBodyKey = "rateus_email_body";
    const string defaultSubject = "Edit subject", defaultBody = "Edit body:\n\r";
    const int SatisfiedFrom = 4;

    public float secondsToNavigateHome = 0.3f, secondsToExternalResource = 0.7f;

    int stars;
    bool isKept;

    /// <summary>
    /// There is nothing to wait for: a browser or mail program opens beside the game, which never loses the window for it.
    /// </summary>
    public event Action? HandedOver;

    /// <param name="isKept">Whether the server has been told of the vote.</param>
    public void GoWithRatingOf(int stars, bool shouldNavigate, bool isKept = false)
    {
        (this.stars, this.isKept) = (stars, isKept);
        StartRoutine(Go(shouldNavigate));
    }

    static void NavigateHome() => ServiceLocator.NavigationSystem.NavigateBackImmediate();

    void Thank() =>
        ToastManager.ShowLocalized(
            isKept && !ServiceLocator.MainConfig.support.isAttended ? "rating_kept_unread" : "rating_thanks", ToastType.Info);

    IEnumerator Go(bool shouldNavigate)
    {
        if (shouldNavigate)
        {
            yield return new WaitForSeconds(secondsToNavigateHome);
            NavigateHome();
        }

        yield return new WaitForSeconds(secondsToExternalResource);
        if (stars < SatisfiedFrom)
            SendEmail();
        else if (StoreURL.Value == "")
            Thank();
        else
            AppLinks.OpenStore();
        HandedOver?.Invoke();
    }

    void SendEmail()
    {
        if (AppLinks.Current.supportMail == "")
            Thank();
        else
            AppLinks.WriteToSupport(AppLinks.MailText(mailSubjectKey, defaultSubject),
                AppLinks.MailText(mailBodyKey, defaultBody, ServiceLocator.UserId, stars));
    }
}
