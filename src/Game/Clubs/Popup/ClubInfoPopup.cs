using Harbinet.NewHome.Friends;
using Harbinet.Players;
using Harbinet.Social;
using static Harbinet.Engine.TextAlignment;

namespace Harbinet.Club;

public sealed class ClubInfoPopupSceneController : PopupSceneController
{
    public ClubPopupController club = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is ClubInfoPopupContext shown)
        {
            // Only the held club follows what happens in it, and whoever comes back here from another popup may have been let in meanwhile.
            if (ServiceLocator.ClubManager.clubData is { } own && own.id == shown.clubData.id)
                shown = shown with { clubData = own, isMyClub = true };
            club.Initialization(shown.clubData, shown.isMyClub, shown);
        }
        else
            ServiceLocator.NavigationSystem.NavigateBackImmediate();
    }
}

[Scene(SceneName)]
sealed class ClubInfoPopup : PopupScene<ClubInfoPopupSceneController>
{
    public const string SceneName = "ClubInfoPopup";

    const float InfoHeight = 560, InfoWidth = 700, Gap = 24;

    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new Vector2(1640, 880)) : new(new Vector2(980, 1620));

    protected override Element Content(ClubInfoPopupSceneController popup) =>
        PopupPanel("club_info_title".GetLocalization(), popup.Close, false,
            Driven<ClubPopupController>(club =>
            {
                popup.club = club;
                return Area(
                    Info(club).Either(static it => it.Top(InfoHeight), static it => it.LeftColumn(InfoWidth)),
                    Area(
                        Members(club).Fill(bottom: 150),
                        Buttons(club).Bottom(126)
                    ).Either(static it => it.Fill(top: InfoHeight + Gap), static it => it.Fill(left: InfoWidth + Gap)),
                    FloatingGenericBaloon.Build(() => club.recyclingList.GetComponent<ScrollRect>())
                        .Out<FloatingGenericBaloon>(menu => club.balloon = menu));
            }).Fill(40, 44, 40, 92));

    static Element Info(ClubPopupController club) => Area(
        Stage("teal",
            ClubIconFiller.Build(228).At(new Vector2(0, 0.5f), 144).Out<ClubIconFiller>(crest => club.crest = crest),
            WhiteText("", 48, align: CapitalLeft).Verbatim().Named("club name").Top(70, 64).Do(static line => Side(line, 276))
                .Out<TextLabel>(label => club.nameText = label),
            WhiteText("", 32, FontWeight.Bold, CapitalLeft, Theme.Candle).Top(50, 136).Do(static line => Side(line, 276))
                .Out<TextLabel>(label => club.leagueText = label)).Top(270),
        Area(
            Fact(0, Icon("clubs/open", 64).Out<Image>(image => club.typeImage = image), label => club.typeText = label),
            Fact(1, Text("club_min_table_title".GetLocalization(), 22, Theme.Muted), label => club.tableText = label),
            Fact(2, Icon("glyphs/friends", 50, Theme.Muted), label => club.membersText = label)).Top(122, 286),
        Well(
            Text("", 28, Theme.Ink, FontWeight.SemiBold, wrap: true).Verbatim()
                .Fill(26, 14, 26, 14).Out<TextLabel>(label => club.descriptionText = label)
        ).Fill(top: 424));

    static void Side(SceneObject line, float left)
    {
        line.RectTransform!.OffsetMin = line.RectTransform.OffsetMin with { X = left };
        line.RectTransform.OffsetMax = line.RectTransform.OffsetMax with { X = -20 };
    }

    static Element Fact(int place, Element sign, Action<TextLabel> take) =>
        Well(Area(sign).Top(66, 6, 10), Text("", 30, weight: FontWeight.ExtraBold).Bottom(44, 8, 12).Out(take))
            .Part(Axis.Horizontal, place, 3, 16);

    static Element Members(ClubPopupController club) => Area(
        Text("", 30, Theme.Muted, FontWeight.ExtraBold, CapitalRight).Top(42, side: 12).Out<TextLabel>(label => club.listHeader = label),
        club.RowList(
            (typeof(ClubUserScrollData), ClubMemberViewCell.Build()),
            (typeof(ClubUserContributionData), ClubMemberViewCell.BuildWithContribution()),
            (typeof(ClubUserBaloonData), ClubMemberBaloonViewCell.Build()),
            (typeof(HeaderData), HeaderViewCell.Build()),
            (typeof(EmptyData), EmptyViewCell.Build())).Fill(top: 50));

    static Element Buttons(ClubPopupController club) => WideRow(Theme.ButtonGap,
        Share(CoralButton("club_leave".GetLocalization(), club.OnUnsubscribePressed, size: 34)
            .OnlyByClick().Named("leave club").Do(built => club.leave = built)),
        Share(TealButton("club_share".GetLocalization(), club.OnSharePressed, "glyphs/share", 34).Named("share club")
            .Do(built => club.share = built)),
        Share(CreamButton("club_edit".GetLocalization(), club.ModifyClubData, "glyphs/edit", 34).Named("edit club")
            .Do(built => club.edit = built)),
        Share(SunButton("club_join".GetLocalization(), club.OnJoinPressed).Named("join club").Out<Button>(button => club.join = button)),
        Share(SunButton("club_request_subscription".GetLocalization(), club.OnSubscribeClick).Named("ask club")
            .Out<Button>(button => club.request = button)));

    static Element Share(Element button) => button.Layout(width: 0, flexibleWidth: 1);
}
