using Harbinet.Avatars;
using Harbinet.Club;
using Harbinet.Emoji;
using static Harbinet.Engine.TextAlignment;
using static Harbinet.Players.PlayerParts;
using static Harbinet.Players.ProfilePages;

namespace Harbinet.Players;

[Scene(SceneName)]
sealed class MyProfileScene : PanelScene<ProfileManager>
{
    public const string SceneName = "MyProfile2Panel";

    const float PlateHeight = 530;
    const float PlateWidth = 504;
    const float ButtonEdges = 52;

    protected override void SetUp(ProfileManager profile) => profile.sceneBundles = [BundleGroup.Medals, BundleGroup.Tournaments];

    protected override Element Content(ProfileManager profile) => TitledScreen(
        "profile_title",
        DarkPlate(
            Driven<UserInfoPanel2>(header => Header(profile.userInfoPanel = header)),
            RoundButton("cream", "glyphs/edit", () => Open(AvatarChooserScene.SceneName), 84).At(Vector2.One, -74, -74),
            Driven<UserMigrationPanel>(migration => (profile.userMigrationPanel = migration).Build())
                .In(new(0, 1, 62, -62), new(0, 1, 74, -74)).Hidden(),
            Buttons(profile).Either(it => it.Bottom(96, 30, 32), it => it.Bottom(96, 30, 20)))
            .Either(it => it.Top(PlateHeight), it => it.LeftColumn(PlateWidth)),
        TabbedPaper(
            Tab("statistics", "grid", UserStatsPanel.Build()),
            Tab("trophies", "trophy", CupTabController.Build()),
            Tab("medals", "star", MedalsTabController.Build(withInformation: true)),
            Tab("emoji", "smile", ChosenEmojiTab.Build()))
            .Do(tabs => profile.profileTabs = tabs.GetComponentsInChildren<BaseProfileTab>(includeInactive: true))
            .Either(it => it.Fill(top: PlateHeight + 32), it => it.Fill(left: PlateWidth + 32)));

    static Element Header(UserInfoPanel2 header) => Area(
        PlayerPortrait(232).Out<ProfileFillerV2>(portrait => header.yourProfile = portrait)
            .Pressable(() => Open(AvatarChooserScene.SceneName)).In(new(0, 1, 206, -210), new(0.5f, 1, 0, -196, 0.92f)),
        Area(
            WhiteText("", 54).Named("name").Out<TextLabel>(label => header.userName = label).Aligned(CapitalLeft, CapitalCenter)
                .Top(70),
            WhiteText("", 26, FontWeight.Bold, color: Theme.Mist).Out<TextLabel>(label => header.subscriptionDateText = label)
                .Aligned(CapitalLeft, CapitalCenter).Top(40, 70)
        ).Either(it => it.Fill(412, 0, 130, 30), it => it.Fill(32, 0, 32, 366)),
        Area(
            Area(
                Fact("profile_grade", Shield(shield => header.gradeShield = shield), label => header.userDivision = label)
                    .Part(Axis.Horizontal, 0, 2, 12),
                Fact("profile_division", Shield(shield => header.divisionShield = shield), label => header.divisionName = label)
                    .Part(Axis.Horizontal, 1, 2, 12)).Part(Axis.Vertical, 0, 2, 12),
            Fact(
                "profile_club",
                Area(
                    ClubIconFiller.Build(72, isCalm: true).Out<ClubIconFiller>(icon => header.clubIcon = icon),
                    Icon("glyphs/club", 52, Theme.Mist.WithAlpha(0.5f)).Do(built => header.notInClubIcon = built)).Size(68, 68),
                label => header.clubName = label).Part(Axis.Vertical, 1, 2, 12).Named("my club").Pressable(OpenMyClubPopup)
        ).Either(it => it.Fill(412, 152, 32, 156), it => it.Top(216, 500, 20)));

    static Element Shield(Action<DivisionCockadeFiller> take) => RankShield(68).Out(take);

    static Element Fact(string key, Element sign, Action<TextLabel> value) => DarkWell(
        sign.At(new Vector2(0, 0.5f), 44),
        WhiteText(key.GetLocalization(), Theme.SmallestText, FontWeight.Bold, CapitalLeft, Theme.Mist).Fill(88, 52, 8, 14),
        WhiteText("", 30, align: CapitalLeft).Verbatim().Named(key).Out(value).Fill(88, 14, 8, 44));

    /// <summary>Each is as wide as its words ask for, which differ by language: beside the edges, room is shared by letters.</summary>
    static Element Buttons(ProfileManager profile) => WideRow(
        Theme.ButtonGap,
        TealButton("profile_achievements".GetLocalization(), () => Open(AchievementsScene.SceneName), size: 34).Named("achievements")
            .Layout(ButtonEdges, flexibleWidth: "profile_achievements".GetLocalization().Length),
        Driven<UserSocialPanel>(social => (profile.userSocialPanel = social).Build())
            .Layout(ButtonEdges, flexibleWidth: "disconnect".GetLocalization().Length));

    /// <summary>Without a club nothing happens.</summary>
    static void OpenMyClubPopup()
    {
        if (ServiceLocator.ClubManager.clubData is { } club)
            ServiceLocator.NavigationSystem.NavigateImmediate(ClubInfoPopup.SceneName, new ClubInfoPopupContext(club, isMyClub: true));
    }

    static void Open(string scene) => ServiceLocator.NavigationSystem.NavigateImmediate(scene, null);
}
