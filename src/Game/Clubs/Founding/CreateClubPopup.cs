namespace Harbinet.Club;

public sealed class CreateClubPopupSceneController : PopupSceneController
{
    public CreateClubPopupController form = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        form.InitPopup(context as CreateClubIconContext
            ?? new() { backgroundIndex = -1, shapeIndex = -1, symbolIndex = -1, cachedMinDivision = 0 });
    }
}

[Scene(SceneName)]
sealed class CreateClubPopup : PopupScene<CreateClubPopupSceneController>
{
    public const string SceneName = "CreateClubPopup";

    const float CrestHeight = 330, CrestWidth = 420, Gap = 24;

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new Vector2(1500, 800)) : PopupShape.OfHeight(1230);

    protected override void SetUp(CreateClubPopupSceneController popup) => popup.backgroundBackButton = false;

    protected override Element Content(CreateClubPopupSceneController popup) => Driven<CreateClubPopupController>(form =>
    {
        popup.form = form;
        return PopupPanel("club_create".GetLocalization(), popup.Close, false,
            Area(
                Stage("teal",
                    ClubIconFiller.Build(248).At(new Vector2(0.5f)).Out<ClubIconFiller>(crest => form.crest = crest),
                    RoundButton("cream", "glyphs/edit", form.OnEditIconPressed, 92).Named("edit crest").At(new Vector2(1, 0), -70, 66))
                .Either(static it => it.Top(CrestHeight), static it => it.LeftColumn(CrestWidth)),
                Fields(form).Either(static it => it.Fill(top: CrestHeight + Gap), static it => it.Fill(left: CrestWidth + Gap))
            ).Fill(44, 206, 44, 100),
            SunButton("club_create".GetLocalization(), form.OnCreateButtonPressed).Named("save club").OnlyByClick().Bottom(126, 52, 44)
                .Out<TextLabel>(label => form.createText = label));
    }).Do(built => popup.form.popupTitle = built.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!);

    static Element Fields(CreateClubPopupController form) => Area(
        Text("club_name_caption".GetLocalization(), 28, Theme.Muted, FontWeight.ExtraBold, TextAlignment.CapitalLeft).Top(40, 0, 8)
            .Out<TextLabel>(label => form.nameCaption = label),
        TextField("write_club_name".GetLocalization(), limit: Rules.NameMax - 1).Named("club name")
            .Top(84, 42).Out<InputField>(field => form.nameField = field),
        Text("club_name_not_changed".GetLocalization(), 22, Theme.Muted, FontWeight.SemiBold, TextAlignment.CapitalLeft).Top(34, 130, 8)
            .Out<TextLabel>(label => form.nameSubtitle = label),
        TextField("write_club_description".GetLocalization(), limit: Rules.DescriptionMax - 1).Named("club description").Top(84, 174)
            .Out<InputField>(field => form.descriptionField = field),
        Area(
            ClubTypeChooser.Build().Out<ClubTypeChooser>(chooser => form.typeChooser = chooser).Part(Axis.Horizontal, 0, 2, 20),
            ClubDivisionChooser.Build().Out<ClubDivisionChooser>(chooser => form.divisionChooser = chooser).Part(Axis.Horizontal, 1, 2, 20)
        ).Fill(top: 282));

    static Sorvel.Clubs.ClubsConfig Rules => ServiceLocator.MainConfig.clubs;
}
