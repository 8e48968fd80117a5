namespace Harbinet.Ui;

public static partial class Kit
{
    const float PaperTabHeight = 92;

    /// <summary>A paper with up to four tabs on its top edge. It opens on the first page each time it is shown.</summary>
    public static Element TabbedPaper(params (string Name, string Sign, string Text, Element Page)[] pages) => parent =>
    {
        var built = Area().Named("Tabbed paper").Hidden()(parent);
        var controller = built.AddComponent<TabController>(static it => (it.animationTime, it.animationCurve) = (0.28f, Ease.OutCubic));
        var row = Area().Top(PaperTabHeight, side: 40).With<ToggleGroup>()(built.Transform);
        var window = Window().Named("Pages").Fill(14, 24, 14, 14)(PaperPanel().Fill(top: PaperTabHeight)(built.Transform).Transform);
        controller.tabs =
        [
            .. pages.Select((page, i) => new TabController.Tab(
                Area(Area(page.Page).Fill(24, 20, 24, 20)).Named(page.Name + " page").Hidden(i > 0)(window.Transform).RectTransform!,
                i, IsDefault: i == 0, IsDisabled: false,
                PaperTab(page.Sign, page.Text, i == 0, () => controller.SetTab(i)).Named(page.Name)
                    .Part(Axis.Horizontal, i, pages.Length, 8)(row.Transform)
                    .GetComponent<Toggle>()!)),
        ];
        built.SetActive(true);
        return built;
    };

    static Element PaperTab(string sign, string text, bool isOpen, Action opened) => Area().Blocking().Do(tab =>
    {
        // Their feet run on behind the paper.
        var off = Area(Picture("ui/tab").Fill(0, -50, 0, 14), Face(Theme.Mist).Fill(14, 0, 14, 16))(tab.Transform);
        var on = Area(Picture("ui/tab-active").Fill(0, -50), Face(Color.White).Fill(14, 0, 14, 4).Named(TabFaces.Sign))(tab.Transform);
        tab.AddComponent<Toggle>(toggle =>
        {
            toggle.IsTabStop = true;
            toggle.SetIsOnWithoutNotify(isOpen);
            toggle.Group = tab.GetComponentInParent<ToggleGroup>(includeInactive: true);
            toggle.OnValueChanged.AddListener(isOn =>
            {
                if (isOn)
                    opened();
            });
        });
        tab.AddComponent<UIAudioToggle>(static audio => audio.soundId = SoundId.tab);
        tab.AddComponent<TabFaces>(faces => (faces.On, faces.Off) = (on, off));

        Element Face(Color color) => IconAndText(sign, 34, color, WhiteText(text, 28, color: color), gap: 10);
    });
}
