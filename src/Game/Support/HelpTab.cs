using Harbinet.Notifications;

namespace Harbinet.Support;

/// <summary>The last tab of the settings: the ways to help, and for developers to their tools.</summary>
static class HelpTab
{
    const float RowHeight = 112;
    const float EdgeRoom = 56;

    /// <summary>Without an entry there is no tab.</summary>
    public static bool IsWanted => Entries().Length > 0;

    public static float Height => 2 * EdgeRoom - Theme.ButtonGap + Entries().Length * (RowHeight + Theme.ButtonGap);

    public static Element Build() =>
        Column(Theme.ButtonGap, Entries()).Fill(Theme.PanelPadding, EdgeRoom, Theme.PanelPadding, EdgeRoom - 12);

    public static void MarkAnswers(SceneObject tab)
    {
        tab.AddComponent<HelpDeskNews>();
        tab.AddBadge(Vector2.One, -42, -12);
    }

    /// <summary>A row that leads somewhere.</summary>
    public static Element Entry(string sign, string text, Action open) => Well(
            Icon(sign, 56, Theme.Ink).At(new Vector2(0, 0.5f), 70).Named("sign"),
            Text(text, 34, align: TextAlignment.CapitalLeft).Fill(134, 0, 90, 0),
            Icon("glyphs/arrow-right", 40, Theme.Muted).At(new Vector2(1, 0.5f), -56))
        .Layout(height: RowHeight).Pressable(open).Named(text);

    static Element[] Entries() =>
    [
        HelpDeskButton.Build(),
        Rating(),
        .. Developers.IsOne
            ? [Entry("glyphs/wrench", "Developers",
                static () => ServiceLocator.NavigationSystem.EnqueueNavigation(AdminPanelSceneController.SceneName)).Named("admin")]
            : Array.Empty<Element>(),
    ];

    static Element Rating() => parent =>
    {
        RateUsV2SettingsButtonController button = null!;
        var row = Entry("glyphs/star", "settings_rate".GetLocalization(), () => button.OnButtonClick()).Named("rate")(parent);
        button = row.AddComponent<RateUsV2SettingsButtonController>(it =>
            it.iconButton = row.Find("sign")!.GetComponentInChildren<Image>(includeInactive: true)!);
        return row;
    };
}
