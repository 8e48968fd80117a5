using System.Globalization;
using Harbinet.Club;
using Harbinet.Players;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Events;

/// <summary>A member of the club, and what the member has given to the race.</summary>
public sealed record MemberDonationData(
    RuzuraDeze user, int score, bool isOwner, bool top3, string monthlyPassEndDate, string extraMonthlyPassEndDate, string avatarId);

/// <summary>Who has fed the club's horse, the keenest first.</summary>
public sealed class ChristmasMemberTab : Component, IRecyclingListDelegate
{
    const int Highlighted = 3, Tries = 3;

    public Element template = ChristmasReindeerMemberViewCell.Build();
    public RecyclingList scroll = null!;
    public ClubIconFiller clubIcon = null!;
    public TextLabel clubNameText = null!;
    public Transform templateSocket = null!;
    public SceneObject noMembersObj = null!;
    public float templateScaleFactor = 0.86f;

    List<MemberDonationData> list = [];
    HorseTemplateController? templateInstance;

    static RaceManager Races => ServiceLocator.RaceManager;

    public int GetCellCount(RecyclingList owner) => list.Count;

    public float GetCellSize(RecyclingList owner, int dataIndex) => ChristmasReindeerMemberViewCell.Height;

    public RecyclingCell GetCell(RecyclingList owner, int dataIndex, int cellIndex)
    {
        var cell = owner.GetCell<ChristmasReindeerMemberViewCell>(template);
        cell.SetData(list[dataIndex]);
        return cell;
    }

    public void NavigateToMyClub()
    {
        if (ServiceLocator.ClubManager.clubData is { } club)
            ServiceLocator.NavigationSystem.NavigateImmediate(
                ClubInfoPopup.SceneName, new ClubInfoPopupContext(club, isMyClub: true, canLeaveClub: false));
    }

    protected override void OnEnable()
    {
        ServiceLocator.FoodPalaceManager.DataUpdated += RefreshData;
        LoadList();
    }

    protected override void OnDisable() => ServiceLocator.FoodPalaceManager.DataUpdated -= RefreshData;

    void RefreshData(object? sender, EventArgs arguments) => LoadList();

    void LoadList()
    {
        if (ServiceLocator.ClubManager.clubData is { } club)
        {
            templateInstance ??= PlaceHorse();
            templateInstance.horseAnimator.SetTrigger("Banner");
            templateInstance.Color = ClubColors.Of(club.logo);
            clubIcon.FillClub(club.logo ?? new(), club.xr_stars);
            clubNameText.Text = club.name;
        }

        Races.Reload(ShowMembers, null, null, Tries).Forget();
    }

    HorseTemplateController PlaceHorse()
    {
        var horse = Races.ConfigOrPackaged.horseTemplate.Build(templateSocket);
        horse.Transform.LocalScale = new Vector3(templateScaleFactor);
        return horse.GetComponentInChildren<HorseTemplateController>(includeInactive: true)!;
    }

    void ShowMembers()
    {
        if (!this.IsPresent())
            return;
        var entries = Races.currentRace is not null ? Races.currentPlayerLeaderboard : Races.previousPlayerLeaderboard;
        list =
        [
            .. entries.OrderByDescending(static entry => entry.clubScore).Select(static (entry, place) => new MemberDonationData(
                new RuzuraDeze
                {
                    UserId = entry.id, Username = entry.name, Division = entry.division,
                    Grade = entry.league, SocialNetworks = entry.social, AvatarId = entry.avatarId,
                    MonthlyPassEndDate = entry.monthlyPassEndDate, ExtraMonthlyPassEndDate = entry.extraMonthlyPassEndDate,
                },
                entry.clubScore, entry.type == "owner", place < Highlighted,
                entry.monthlyPassEndDate, entry.extraMonthlyPassEndDate, entry.avatarId)),
        ];
        noMembersObj.SetActive(list.Count == 0);
        scroll.Delegate = this;
    }
}

/// <summary>A member's row.</summary>
public class ChristmasReindeerMemberViewCell : RecyclingCell
{
    public const float Height = 135;

    const string ownerKey = "club_owner", memberKey = "club_member";

    public ProfileFillerV2 profileFiller = null!;
    public TextLabel nameText = null!, memberText = null!, dishesDoneText = null!;
    public Image ground = null!;
    public SceneObject arrowObject = null!;
    public Color ownerColor = Color.Hex("B4530F"), notOwnerColor = Theme.Muted;

    MemberDonationData? data;

    public static Element Build() => Build<ChristmasReindeerMemberViewCell>();

    protected static Element Build<T>() where T : ChristmasReindeerMemberViewCell, new() => Driven<T>(static row => Area(
            Picture("ui/well").Fill().Out<Image>(image => row.ground = image),
            PlayerPortrait(88).At(new Vector2(0, 0.5f), 78).Out<ProfileFillerV2>(it => row.profileFiller = it),
            Text("", 34, align: TextAlignment.CapitalLeft).Fill(148, 58, 230, 14).Out<TextLabel>(text => row.nameText = text),
            Text("", Theme.LabelText, align: TextAlignment.CapitalLeft).Fill(148, 20, 230, 74)
                .Out<TextLabel>(text => row.memberText = text),
            Text("", 44, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalRight).Size(160, 60).At(new Vector2(1, 0.5f), -136)
                .Out<TextLabel>(text => row.dishesDoneText = text),
            Icon("glyphs/play", 32, Theme.Muted).At(new Vector2(1, 0.5f), -30).Do(built => row.arrowObject = built)))
        .Pressable<ChristmasReindeerMemberViewCell>(static row => row.LoadProfileScene()).AsGround().Layout(height: Height);

    public void SetData(MemberDonationData member)
    {
        data = member;
        profileFiller.Show(member.user);
        nameText.ShowName(member.user, Theme.Ink);
        (memberText.Text, memberText.Color) =
            member.isOwner ? (ownerKey.GetLocalization(), ownerColor) : (memberKey.GetLocalization(), notOwnerColor);
        dishesDoneText.Text = member.score.ToString(CultureInfo.InvariantCulture);
        ground.Sprite = Sprites.Get(member.top3 ? "ui/well-chosen" : "ui/well");
        arrowObject.SetActive(member.user.UserId == ServiceLocator.UserId);
    }

    public void LoadProfileScene()
    {
        if (data?.user.UserId is { } id)
            PlayerProfiles.Open(id);
    }
}

/// <summary>Opened from the race.</summary>
[Scene(SceneName)]
sealed class RaceMembersScene : PopupScene<PopupSceneController>
{
    public const string SceneName = "RaceMembersPopup";

    protected override PopupShape? Shape => PopupShape.OfHeight(ScreenShape.IsLandscape ? 960 : 1440);

    protected override Element Content(PopupSceneController popup) => PopupPanel("race_members".GetLocalization(), popup.Close, false,
        Area().Fill().With<ChristmasMemberTab>(static tab => Area(
            Well(
                Point().At(new Vector2(0, 0), 190, 26).Do(built => tab.templateSocket = built.Transform),
                // On the banner.
                ClubIconFiller.Build(55, isCalm: true).At(new Vector2(0, 1), 117, -53).Out<ClubIconFiller>(crest => tab.clubIcon = crest),
                Text("", 44, weight: FontWeight.ExtraBold, wrap: true).Verbatim()
                    .Fill(400, 90, 30, 20).Out<TextLabel>(text => tab.clubNameText = text),
                CreamButton("race_members_club".GetLocalization(), tab.NavigateToMyClub).Size(380, 92).At(new Vector2(1, 0), -230, 68)
            ).Top(300, 120, 48),
            ScrollView(Axis.Vertical, 0).With<RecyclingList>(scroll => (tab.scroll, scroll.Spacing) = (scroll, Theme.ButtonGap))
                .WithScrollbar(isInMargin: true).Fill(48, 48, 48, 444),
            Text("race_members_none".GetLocalization(), 36, Theme.Muted, wrap: true)
                .Fill(80, 80, 80, 460).Hidden().Do(built => tab.noMembersObj = built)
        ).Fill()(tab.Transform)));
}
