using static Harbinet.Club.CreateIconController.MappedAction;

namespace Harbinet.Club;

public sealed class CreateClubIconSceneController : PopupSceneController
{
    public CreateIconController editor = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        var form = context as CreateClubIconContext ?? new();
        editor.Init(form, form.clubData?.logo?.league ?? 0);
    }
}

[Scene(SceneName)]
sealed class CreateClubIconPopup : PopupScene<CreateClubIconSceneController>
{
    public const string SceneName = "CreateClubIconPopup";

    const float PreviewHeight = 560, PreviewWidth = 620, Gap = 24;

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new Vector2(1620, 900)) : PopupShape.OfHeight(1640);

    protected override Element Content(CreateClubIconSceneController popup) => Driven<CreateIconController>(editor =>
    {
        popup.editor = editor;
        return PopupPanel("club_crest_title".GetLocalization(), popup.Close, false,
            Area(
                Stage("teal",
                    ClubIconFiller.Build(500).At(new Vector2(0.5f)).Out<ClubIconFiller>(crest => editor.clubIconFiller = crest),
                    RoundButton("cream", "glyphs/dice", editor.RandomGeneration, 100).Named("any crest").At(new Vector2(1, 0), -76, 72)
                        .Do(built => editor.dice = built.Find("dice")?.Transform ?? built.Transform))
                .Either(static it => it.Top(PreviewHeight), static it => it.LeftColumn(PreviewWidth)),
                Area(
                    Strip(editor, "club_crest_shape", ShapeLeft, ShapeRight, strip => editor.shapeAnim = strip)
                        .Part(Axis.Vertical, 0, 3, 10),
                    Strip(editor, "club_crest_background", BackgroundLeft, BackgroundRight, strip => editor.backgroundAnim = strip, "")
                        .Part(Axis.Vertical, 1, 3, 10),
                    Strip(editor, "club_crest_symbol", SymbolLeft, SymbolRight, strip => editor.symbolAnim = strip, "ui/panel-teal")
                        .Part(Axis.Vertical, 2, 3, 10)
                ).Either(static it => it.Fill(top: PreviewHeight + Gap), static it => it.Fill(left: PreviewWidth + Gap))
            ).Fill(44, 206, 44, 100),
            SunButton("save".GetLocalization(), editor.Save).Named("save crest").Bottom(126, 52, 44));
    }).Do(built => popup.editor.headerPopupTitle = built.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!);

    static Element Strip(
        CreateIconController editor, string titleKey, CreateIconController.MappedAction left, CreateIconController.MappedAction right,
        Action<CrestStrip> take, string? ground = null) =>
        CrestStrip.Build(titleKey, () => editor.ScrollImages(left), () => editor.ScrollImages(right), ground).Named(titleKey).Out(take);
}
