using System.Globalization;
using Harbinet.Account;
using Harbinet.Store.StoreV3;
using Harbinet.Support;

namespace Harbinet.Home;

/// <summary>Opens the settings on a tab.</summary>
public sealed record NewSettingsTabSection(int Tab) : ISceneContext;

public sealed class SettingsPanelSceneController : SuperFunSceneController
{
    public const string SceneName = "SettingsPanel";

    public TabController tabController = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is NewSettingsTabSection section)
            tabController.SetTabFromContext(section.Tab);
    }

    public void OnGotoStore() => ServiceLocator.NavigationSystem.NavigateImmediate(StorePanelControllerV3.SceneName);

    /// <summary>Whoever comes back from a page that a tab has opened finds that tab again.</summary>
    protected override void OnStart()
    {
        var draft = ScenesOmnibus.GetDraft(SceneName);
        if (_baseContext is not NewSettingsTabSection && draft.TryGetValue("tab", out var open))
            tabController.SetTabFromContext(int.Parse(open, CultureInfo.InvariantCulture));
        tabController.onTabChenged = new();
        tabController.onTabChenged.Subscribe(tab => draft["tab"] = $"{tab.TabIndex}");
    }
}

/// <summary>Sound and music on one page, the player's side of the table on the other.</summary>
[Scene(SettingsPanelSceneController.SceneName)]
sealed class SettingsScene : PanelScene<SettingsPanelSceneController>
{
    protected override Element Content(SettingsPanelSceneController screen) => Area(
        TabbedPages(0,
        [
            ("glyphs/music", "settings_sound".GetLocalization(), Page("hosts/fernand-thumbs-up", SettingsV2UI.Page())),
            ("glyphs/grid", "settings_table".GetLocalization(),
                Page("hosts/host-pointing", SettingsUI.TablePage(DialogLayer()(screen.Transform).Transform))),
            ("glyphs/person", "account_tab".GetLocalization(), Page("hosts/host-pointing", AccountTab.Build(), AccountTab.Height)),
            ("glyphs/bell", "reminders_tab".GetLocalization(), Page("hosts/host-pointing", SettingsNotificationUI.Page())),
            .. HelpTab.IsWanted
                ? [("glyphs/help", "settings_help".GetLocalization(), Page("hosts/host-pointing", HelpTab.Build(), HelpTab.Height))]
                : Array.Empty<(string, string, Element)>(),
        ]).Out<TabController>(tabs =>
        {
            screen.tabController = tabs;
            if (HelpTab.IsWanted)
                HelpTab.MarkAnswers(tabs.tabs[^1].ToggleP.SceneObject);
        }),
        ScreenTitle("settings_title".GetLocalization()),
        RoundButton("teal", "glyphs/store", screen.OnGotoStore, 96).Named("to store").At(Vector2.One, -84, -82));

    /// <summary>The room between the title and the tabs of a wide window, and below the host of an upright one.</summary>
    public const float WideHeight = 770, UprightHeight = 1120;

    static Element Page(string host, SettingsPage page) => Page(host, page.Build(), page.Height);

    /// <summary>
    /// A host looks over the sheet's edge, or stands beside it when the window is wide. A nearly square one shows both smaller where they
    /// wouldn't fit above the tabs.
    /// </summary>
    static Element Page(string host, Element content, float contentHeight)
    {
        var height = MathF.Min(contentHeight, UprightHeight);
        return Area(
            Picture(host).At(Vector2.Zero, pivot: new Vector2(0.5f, 0))
                .In(new(0.5f, 0.5f, 180, height / 2 - 400), new(0.5f, 0, 640, -4), new(0.5f, 0.5f, 240, height * 0.6f - 350, 1.05f)),
            PaperPanel(content).Size(1008, height)
                .Shaped((rect, isWide) =>
                    rect.SizeDelta = new(1008, isWide && !ScreenShape.IsBarelyWide ? MathF.Min(height, WideHeight) : height))
                .In(new(0.5f, 0.5f, 0, -290), new(0.5f, 0.5f, -200, -50), new(0.5f, 0.5f, 0, -220, 1.2f))
        ).Shaped((rect, _) => rect.LocalScale = Vector3.One
            // Above the tabs there are 920 units and the spare ones. From their middle the host's head
            // reaches 300 beyond half of the sheet.
            * (ScreenShape.IsBarelyWide ? MathF.Min(1, (920 + ScreenShape.SpareHeight) / (600 + 1.2f * height)) : 1));
    }
}
