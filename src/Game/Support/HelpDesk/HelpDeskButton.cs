namespace Harbinet.Support;

/// <summary>The settings' way to the help desk, with the number of answers that the player hasn't read.</summary>
static class HelpDeskButton
{
    public static Element Build() =>
        HelpTab.Entry("glyphs/help", "settings_help_desk".GetLocalization(), Open).Named("help").Do(static row =>
        {
            var badge = Badge("").Size(58, 58).At(new Vector2(1, 0.5f), -124).Hidden()(row.Transform);
            row.AddComponent<HelpDeskStatus>(status =>
            {
                (status.config, status.fetchMode) = (ServiceLocator.HelpDeskConfig, HelpDeskStatus.FetchMode.Enable);
                status.onFetchSucceeded.AddListener(count =>
                {
                    badge.SetActive(count > 0);
                    badge.GetComponentInChildren<TextLabel>(includeInactive: true)!.Text = $"{count}";
                });
            });
        });

    static void Open() => ServiceLocator.NavigationSystem.EnqueueNavigation(HelpDeskSceneController.SceneName);
}
