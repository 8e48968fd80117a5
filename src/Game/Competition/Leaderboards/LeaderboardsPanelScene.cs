using static Harbinet.NewHome.InfoBar;

namespace LeaderboardsPanel;

/// <summary>All leaderboards, each with the player's own place.</summary>
[Scene(SceneName)]
sealed class LeaderboardsPanelScene : PanelScene<PanelSceneController>
{
    public const string SceneName = "LeaderboardsPanel";

    protected override void SetUp(PanelSceneController panel)
    {
        panel.visibilityP = panel.visibilityL = InfoBarVisibility.CompleteShow;
        (panel.showMenuBar, panel.enableNavigationFromBar) = (true, true);
        panel.SceneObject.AddComponent<AuthorityRunner>();
        panel.SceneObject.AddComponent<NewLeaderboardsInfoAuthority>();
    }

    protected override Element Content(PanelSceneController panel) => Area(
        PaperPanel(
            Text("leaderboards_menu".GetLocalization(), 44, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Top(84, 28, 46),
            ScrollView(Axis.Vertical, 24).WithScrollbar().Fill(38, 24, 26, 132)
                .Do(built => built.AddComponent<LeaderboardDataLoader>(loader =>
                    (loader.leaderboardsContent, loader.panelEnterAuthorityRunner) =
                        (built.GetComponentInChildren<ScrollRect>(includeInactive: true)!.Content!,
                            panel.GetComponent<AuthorityRunner>()!)))
        ).Shaped(static (paper, isWide) => paper.Stretch(isWide ? 304 : 36, isWide ? 146 : 196, isWide ? 304 : 36, isWide ? 160 : 184)));
}

/// <summary>A heading with the leaderboards below it.</summary>
public sealed class LeaderboardSectionTemplate : Component
{
    public LeaderboardSection section = new();
    public TextLabel headerTitle = null!;
    public Transform leaderboardContainer = null!;

    public LeaderboardSection Section => section;
    public Transform Container => leaderboardContainer;

    public static Element Build() => Column(Theme.ButtonGap).With<LeaderboardSectionTemplate>().Do(static built =>
    {
        var template = built.GetComponent<LeaderboardSectionTemplate>()!;
        template.leaderboardContainer = built.Transform;
        built.Transform.Build(SectionHeader(WhiteText("", 40).Out<TextLabel>(text => template.headerTitle = text)).Layout(height: 84));
    });

    public void Fill(LeaderboardSection filled)
    {
        section = filled;
        headerTitle.Text = filled.section_title_key.GetLocalization();
    }
}

/// <summary>One leaderboard: its title and the own place. A tap opens it.</summary>
public sealed class LeaderboardElementTemplate : Component
{
    public TextLabel userNotInClubText = null!, leaderboardName = null!, leaderboardStats = null!;
    public Action<LeaderboardElementTemplate, LeaderboardFillingArgs?>? buttonClickedAction;

    string sectionId = "";

    public LeaderboardData LeaderboardData { get; private set; } = new();
    public LeaderboardFillingArgs? Args { get; private set; }

    /// <summary>Its places have come.</summary>
    public bool Loaded { get; private set; }
    public string Section => sectionId;
    public bool IsClubWar => sectionId == LeaderboardDataLoader.ClubWarSection;

    bool TakesPart => LeaderboardData.LeaderboardType == LeaderboardType.Personal || ServiceLocator.RuzuraDeze?.IsInClub == true;

    public static Element Build() => Driven<LeaderboardElementTemplate>(static row => Area(
            Picture("ui/well").Fill(),
            Icon("icons/trophy", 84).At(new Vector2(0, 0.5f), 74),
            Text("", 34, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft)
                .Fill(142, 52, 110, 14).Out<TextLabel>(text => row.leaderboardName = text),
            Text("", 27, Theme.Muted, align: TextAlignment.CapitalLeft).Fill(142, 16, 110, 64)
                .Out<TextLabel>(text => row.leaderboardStats = text),
            Text("not_in_club".GetLocalization(), 27, Theme.Muted, align: TextAlignment.CapitalLeft)
                .Fill(142, 16, 110, 64).Out<TextLabel>(text => row.userNotInClubText = text),
            Icon("glyphs/play", 44, Theme.Muted).At(new Vector2(1, 0.5f), -58)))
        .Pressable<LeaderboardElementTemplate>(static row => row.OnLeaderboardClicked()).Layout(height: 124);

    public void Fill(LeaderboardData data, Action<LeaderboardElementTemplate, LeaderboardFillingArgs?> clicked, string section, bool isLast)
    {
        (LeaderboardData, buttonClickedAction, sectionId) = (data, clicked, section);
        leaderboardName.Text = data.leaderboard_title_key.GetLocalization();
        Show(TakesPart);
    }

    public void FillStats(LeaderboardFillingArgs? args)
    {
        (Loaded, Args) = (true, args);
        if (args is null || !TakesPart)
        {
            Show(hasStats: false);
            // A player without a place reads what would bring one.
            if (LeaderboardData.LeaderboardType == LeaderboardType.Personal)
                userNotInClubText.Text = LeaderboardData.not_contribution_key.GetLocalization();
            return;
        }

        var name = LeaderboardData.LeaderboardType == LeaderboardType.Club
            ? ServiceLocator.RuzuraDeze?.MyClub.name?.EscapeMarkup() ?? "-"
            : ServiceLocator.RuzuraDeze?.NameInText;
        Show(hasStats: true);
        leaderboardStats.Text = args.position == 0
            ? $"{name} - {LeaderboardData.not_contribution_key.GetLocalization()}"
            : "leaderboard_own_place".GetLocalization(args.position, name, args.score);
    }

    public void OnLeaderboardClicked() => buttonClickedAction?.Invoke(this, Args);

    void Show(bool hasStats)
    {
        userNotInClubText.SceneObject.SetActive(!hasStats);
        leaderboardStats.SceneObject.SetActive(hasStats);
    }
}

/// <param name="position">0 without a place.</param>
public sealed record LeaderboardFillingArgs(int position, int score);

public sealed record LeaderboardContext(LeaderboardData data, bool isClubWar, LeaderboardFillingArgs? args) : ISceneContext;
