namespace Harbinet.Home;

/// <summary>A home screen that shows a new player round: first the chest, then the way to the table.</summary>
[Scene("Gallery.AccessFlow")]
sealed class AccessFlowGallery : ScreenScene
{
    protected override Element Content() => parent =>
    {
        SceneObject play = null!, chest = null!;
        HomeAccessFlowPopupController popup = null!;
        var screen = Area(
            Backdrop("table/home"),
            Picture("table/logo").In(new(0.5f, 1, 0, -260, 0.8f), new(0.5f, 1, 0, -130, 0.6f)),
            SunButton("Play", () => ToastManager.Show("To the table!", ToastType.Info, 2.5f), size: Theme.MainButtonText).Named("play")
                .Size(560, 150).Do(built => play = built).In(new(0.5f, 0, 0, 560), new(0.5f, 0, 0, 130)),
            Area(DarkPlate(), Icon("icons/chest-royal", 170).At(new Vector2(0.5f))).Size(250, 230).Do(built => chest = built)
                .In(new(0, 0, 190, 900), new(0, 0, 330, 420)),
            Guide().Out<HomeAccessFlowPopupController>(it => popup = it))(parent);
        Show(AccessFlowType.ChestButton, chest);
        popup.backButton.GetComponent<Button>()!.OnClick.AddListener(() => Show(AccessFlowType.PlayButton, play));
        return screen;

        void Show(AccessFlowType type, SceneObject part) =>
            popup.SetContext(
                new HomeAccessFlowPopupContext { accessFlowType = type, objToEnhance = part, canNavigateBack = part == chest });
    };

    static Element Guide() =>
        Area(Fill(Theme.Scrim.WithAlpha(0.76f)).Named("overlay").Do(built => built.GetComponent<Image>()!.RaycastTarget = true))
            .With<HomeAccessFlowPopupController>().Do(built =>
            {
                var popup = built.GetComponent<HomeAccessFlowPopupController>()!;
                var overlay = built.Find("overlay")!;
                popup.enhancer = overlay.AddComponent<ObjectEnhancer>(it => it.overlay = overlay.GetComponent<Image>());
                popup.keyPanelList =
                [
                    new(AccessFlowType.ChestButton,
                        Words("left", "Every match fills the chest.").In(new(0, 0, 640, 900), new(0, 0, 790, 420))(built.Transform)),
                    new(AccessFlowType.PlayButton,
                        Words("down", "Take a seat: the others are waiting!")
                            .In(new(0.5f, 0, 0, 770), new(0.5f, 0, 0, 340))(built.Transform)),
                ];
                popup.backButton = TealButton("Next").Named("next").Size(300, 110)
                    .In(new(1, 0, -200, 660), new(1, 0, -220, 120))(built.Transform);
            });

    static Element Words(string tail, string text) => Balloon(tail, true, Text(text, 38, wrap: true)).Size(620, 180).Hidden();
}
