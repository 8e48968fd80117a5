using System.Numerics;
using Harbinet.Engine;
using Harbinet.FTUE;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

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

[Scene("FunPanel")]
class FunScene : PanelScene<FunSceneController>
{
    protected override Element Content(FunSceneController screen) => Area(
            Picture("home/castle-lit").In(new(0.5f, 1, 0, -590, 1.1f), new(0.5f, 0.5f, -620, -260, 1.4f)),
            ScrollView(Axis.Vertical, Theme.GroupGap).Either(
                    static upright => upright.Fill(top: 620).Width(1048),
                    static wide => wide.Fill(top: 160).Width(1160).Do(static list => list.RectTransform!.AnchoredPosition += new Vector2(300, 0)))
                .Out<ScrollRect>(list => (screen.scrollContent = list.Content!).GetComponent<LayoutGroup>()!.Padding = new Padding(20, 20, 24, 40)),
            ScreenTitle("fun_title".GetLocalization()))
        .With<FirstStepView>(static view => view.step = FirstStepIds.ShowMetagame);
}
