namespace Harbinet.ClubWars;

/// <summary>Tells a player how the club, and the player in it, did in the war over eggs.</summary>
public sealed class ClubWarLeaderboardPopupController : PopupSceneController
{
    public const string SceneName = "ClubWarLeaderboardPopup";

    /// <summary>How long the result of a lost war stays at least.</summary>
    public float timeBeforeAction = 4;

    public DivisionMaterial redeemChestType = DivisionMaterial.Ruby;
    public Transform foxSocket = null!;
    public Image foxBackgroundImg = null!;
    public TextLabel congratulationsText = null!, globalContributionRankText = null!, globalMatchesRankText = null!, globalRankText = null!;
    public Button button = null!;
    public RectTransform layoutRect = null!;
    public string wonKey = "compliments_excl", lostKey = "race_lost_pity", dataErrorKey = "data_error";

    /// <summary>When it was shown.</summary>
    public float _gameTime;

    public bool isWon;

    public ClubWarLeaderboardPopupController() => backBehaviour = BackBehaviour.Custom;

    /// <summary>A prize is collected before the popup goes.</summary>
    public override BackButtonData GetBackCustomData() =>
        new(isWon || Time.Now < _gameTime + timeBeforeAction ? BackBehaviour.Blocked : BackBehaviour.Default, "HomePanel");

    /// <summary>There is no chest behind this ranking.</summary>
    public void RedeemLeaderboard() { }

    public void NavigateBack() { }
}

/// <summary>The popup while no war has given it a result.</summary>
[Scene(ClubWarLeaderboardPopupController.SceneName)]
sealed class ClubWarLeaderboardPopupScene : PopupScene<ClubWarLeaderboardPopupController>
{
    protected override PopupShape? Shape => new(new Vector2(900, 1040));

    protected override Element Content(ClubWarLeaderboardPopupController popup) => PaperPanel(
        Picture("ui/rays").Size(520, 520).At(new Vector2(0.5f, 1), 0, -260, new Vector2(0.5f))
            .Out<Image>(it => popup.foxBackgroundImg = it),
        Picture("war/fox-sad").Size(294, 364).At(new Vector2(0.5f, 1), 0, -250, new Vector2(0.5f))
            .Out<Transform>(it => popup.foxSocket = it),
        Text(popup.lostKey.GetLocalization(), Theme.TitleText).Out<TextLabel>(it => popup.congratulationsText = it).Top(80, 460, 60),
        Column(16,
            Line("cw_rank_eggs", it => popup.globalContributionRankText = it),
            Line("cw_rank_matches", it => popup.globalMatchesRankText = it),
            Line("cw_rank_club", it => popup.globalRankText = it)
        ).Out<RectTransform>(it => popup.layoutRect = it).Top(240, 560, 70),
        SunButton("continue".GetLocalization(), popup.Close).Out<Button>(it => popup.button = it).Named("confirm").Bottom(120, 50, 200));

    static Element Line(string key, Action<TextLabel> take) => Area(
        Text(key.GetLocalization(), 34, align: TextAlignment.CapitalLeft),
        Text("–", 34, align: TextAlignment.CapitalRight).Out(take)).Layout(760, 60);
}
