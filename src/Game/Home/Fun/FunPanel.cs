using Harbinet.FTUE;

namespace Harbinet.Home;

/// <summary>Lists the home's fun sections as tiles, and lists them anew whenever one of them changes.</summary>
public sealed class FunSceneController : SuperFunSceneController
{
    public const string SceneName = "FunPanel";

    public Transform scrollContent = null!;
    public Func<FunSection[]> findSections = FunSection.OfTheHome;

    FunSection[] sections = [];

    public static IEnumerable<FunSection> InOrder(IEnumerable<FunSection> sections) => sections
        .Where(static section => section is { IsLoaded: true, IsSectionActive: true })
        .OrderByDescending(static section =>
            (section.forceFunSectionPosition, !section.IsLockedByFtue, section.IsNew, section.NotificationCount, section.Priority));

    public void CreateSections()
    {
        scrollContent.Clear();
        foreach (var section in InOrder(sections))
            (section.overrideFunSectionTemplate ?? FunSectionTemplateController.Build(section.sectionData))(scrollContent)
                .GetComponent<FunSectionTemplateController>()!.SetSectionData(section);
        scrollContent.GetComponentInParent<BesideTheCastle>()?.FindPlace();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        sections = findSections();
        foreach (var section in sections)
            section.StateChanged += CreateSections;
        CreateSections();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        foreach (var section in sections)
            section.StateChanged -= CreateSections;
    }
}

[Scene(FunSceneController.SceneName)]
class FunScene : PanelScene<FunSceneController>
{
    protected override Element Content(FunSceneController screen) => Area(
            Picture("home/castle-lit").In(new(0.5f, 1, 0, -840, 1.5f), new(0.5f, 0.5f, -620, -260, 1.4f)),
            ScrollView(Axis.Vertical, Theme.GroupGap).Either(
                    static upright => upright.Fill(top: 870).Width(1048),
                    static wide =>
                        wide.Fill(top: 160).Width(1160).Do(static list => list.RectTransform!.AnchoredPosition += new Vector2(300, 0)))
                .Out<ScrollRect>(list => (screen.scrollContent = list.Content!).GetComponent<LayoutGroup>()!.Padding = BesideTheCastle.Edge)
                .With<BesideTheCastle>(),
            ScreenTitle("fun_title".GetLocalization()))
        .With<FirstStepView>(static view => view.step = FirstStepIds.ShowMetagame);
}

/// <summary>While the window lies across, a few tiles stand in the middle of its height, as the castle does.</summary>
sealed class BesideTheCastle : WindowFollower
{
    const int Side = 20, Top = 24, Foot = 40;

    public static Padding Edge => new(Side, Side, Top, Foot);

    public override void FindPlace()
    {
        if (GetComponent<ScrollRect>() is not { Content: { } tiles, Viewport: { } window }
            || tiles.GetComponent<LayoutGroup>() is not { } group)
            return;
        group.Padding = Edge;
        if (!ScreenShape.IsLandscape)
            return;
        Canvas.ForceUpdate();
        group.Padding = new(Side, Side, Top + Math.Max(0, (int)(window.Height - tiles.Height) / 2), Foot);
    }
}
