using Harbinet.AccountDeletion;
using Harbinet.Support;

namespace Harbinet.Account;

static partial class AccountTab
{
    const float ToastSeconds = 5;

    /// <summary>The two documents, what may be done with the player's data, and the way out.</summary>
    static IEnumerable<Element> LegalRows()
    {
        TermsAndConditionsSettingsPanel panel = null!;
        TextLabel terms = null!;
        OpenDeletePlayerFaq help = null!;
        return
        [
            Row("glyphs/document", "legal_terms", () => panel.Link1ButtonClicked()).Do(row => terms = LabelOf(row)),
            Row("glyphs/document", "legal_privacy", () => panel.Link2ButtonClicked()).With<TermsAndConditionsSettingsPanel>(it =>
            {
                (panel, it.terms, it.policy) = (it, terms, LabelOf(it.SceneObject));
                (it.settings, it.translationSettings) = (TermsAndConditionsSettings.FromTables(), LegalReader.NewSettings(""));
            }),
            Row("glyphs/eye", "privacy_choices", static () => EditConsent().Forget()),
            Area(
                Row("glyphs/trash", "AccountDeletion_Row", () => AskForDeletion(help)).Fill(right: 128),
                RoundButton("cream", "glyphs/help", () => help.DeletePlayerLink(), 100)
                    .At(new Vector2(1, 0.5f), -54).Named("about deletion").With<OpenDeletePlayerFaq>(it => help = it)),
        ];
    }

    /// <summary>Where players can't do it by themselves, the help offers to write about it.</summary>
    static void AskForDeletion(OpenDeletePlayerFaq help)
    {
        if (AccountDeletionHelpDeskFaqElement.CanDelete)
            ServiceLocator.NavigationSystem.EnqueueNavigation(AccountDeletionController.SceneName);
        else
            help.DeletePlayerLink();
    }

    static TextLabel LabelOf(SceneObject row) => row.GetComponentInChildren<TextLabel>(includeInactive: true)!;

    static async Task EditConsent()
    {
        try
        {
            ConsentHelper.ApplyConsent(await Services.Get<IConsentService>().ShowConsentPopup(), isUserAction: true);
        }
        catch (InvalidOperationException error)
        {
            ExceptionHandler.HandleException(error);
            ToastManager.ShowLocalized("att_disabled_by_user", ToastType.Info, ToastSeconds);
        }
    }
}
