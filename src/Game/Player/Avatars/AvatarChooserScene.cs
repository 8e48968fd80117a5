using Harbinet.Players;
using static Harbinet.Players.PlayerParts;
using static Harbinet.Players.ProfilePages;

namespace Harbinet.Avatars;

[Scene(SceneName)]
sealed class AvatarChooserScene : PopupScene<AvatarChooserPopupController>
{
    public const string SceneName = "AvatarChooserPopup";

    const float Padding = Theme.PanelPadding;
    const float SubjectHeight = 520;
    const float SubjectWidth = 540;
    const float FootHeight = 190;
    const float WideHeight = 920;

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new(1440, WideHeight)) : PopupShape.OfHeight(1560);

    protected override void SetUp(AvatarChooserPopupController popup) =>
        (popup.sceneBundles, popup.backgroundBackButton) = ([BundleGroup.Avatars], false);

    protected override Element Content(AvatarChooserPopupController popup) => PopupPanel(
        "avatars_title".GetLocalization(), popup.Close, false,
        Area(
            PlayerPortrait(210).Out<ProfileFillerV2>(portrait => popup.preview = portrait)
                .In(new(0.5f, 1, 0, -246), new(0.5f, 0.5f, 0, 80, 1.3f)),
            NameField(popup).Either(it => it.Bottom(92, 8).Width(640), it => it.Bottom(92, 170, Padding + 4))
        ).Either(it => it.Top(SubjectHeight), it => it.LeftColumn(SubjectWidth)),
        Page(
            Title("avatars_heading"),
            Count().Out<TextLabel>(label => popup.obtainedText = label),
            Area(
                ScrollView(Axis.Vertical, 0, Cells()).Out<ScrollRect>(scroll => popup.scrollView = scroll),
                Column(0, Cells()).Do(built => popup.middleContainer = built))
        ).Either(it => it.Fill(Padding, FootHeight, Padding, SubjectHeight + 8), it => it.Fill(SubjectWidth, FootHeight, Padding, 80)),
        Area(
            SunButton("avatars_save".GetLocalization(), popup.SaveProfile, "glyphs/check").Fill().Named("save")
                .Do(built => popup.chooseButton = built),
            Well(IconAndText("icons/lock", 60, null, Text("", 32).Named("locked").Out<TextLabel>(label => popup.lockedText = label))
                .Fill(24, 0, 24)).Hidden().Do(built => popup.lockedNotice = built)
        ).Either(it => it.Bottom(116, 52, Padding), it => it.Fill(SubjectWidth, 52, Padding, WideHeight - 168)));

    static Element Cells() => Grid(AvatarChooserPopupController.Columns, tallest: 156);

    static Element NameField(AvatarChooserPopupController popup) => Area(
        TextField("avatars_name_hint".GetLocalization(), limit: PlayerNames.LongestName).Named("name field").Fill(right: 108)
            .Out<InputField>(field => (popup.nameField = field).TextLabel!.FontSize = 34),
        Area().Fill(right: 108).Named("edit name").Pressable(popup.OnEditStart).Do(built => popup.nameCover = built),
        RoundButton("teal", "glyphs/edit", popup.OnEditStart, 88).AtRight());
}
