using System.Collections;
using Harbinet.Competition;
using Harbinet.Home;
using Harbinet.Store;

namespace Harbinet.Tournament;

/// <summary>
/// Shows the bracket of one tournament, and leads on from where the player stands in it. What was decided since the last visit is shown
/// once.
/// </summary>
public sealed partial class TournamentPanelController : Component
{
    const double LongestAnswer = 10;

    public string sceneName = "";
    public TextLabel titleText = null!, subtitle = null!, playButtonText = null!, matchCostText = null!;
    public Button playButton = null!;
    public SceneObject inviteButton = null!;
    public Transform couponExplanation = null!;
    public CupStand trophy = null!;
    public Confetti particles = null!;
    public TournamentGraphController tournamentGraphController = null!;
    public List<(int Phase, SceneObject Pill)> columnHeaders = [];

    TournamentManager tournamentManager = null!;
    Sprite? playerPic;
    Routine? start;
    bool hasSparkled;

    enum TournamentSubtitle { Won, NotWon }

    public string CurrentTournamentId { get; private set; } = "";

    ITournamentConfig Config => tournamentManager.Config;

    public void Init(string currentTournamentId)
    {
        CurrentTournamentId = currentTournamentId;
        tournamentManager = ServiceLocator.MultiTournamentManager.GetTournamentById(currentTournamentId)!;
        titleText.Text = Config.Title;
        trophy.Show(Config.TrophyId, Config.Stars);
        trophy.PopIn();
        if (!Config.IsTimeMachine() && !hasSparkled)
            trophy.Transform.Build(HomeLook.Sparkles().Scaled(2).At(new Vector2(0.5f), 0, 130));
        hasSparkled = true;
        TextureFiller.GetTexture(ServiceLocator.RuzuraDeze, texture => playerPic = GenerateUserPic(texture));
        start?.Stop();
        start = StartRoutine(DOInit());
    }

    /// <summary>How many rounds the player was away from the cup.</summary>
    public int GetLoseTurn() => tournamentManager.MaxNumofTurns - tournamentManager.CurrentTurn;

    protected override void OnEnable() => ServiceLocator.NavigationSystem.OnActiveSceneChanged += OnActiveSceneChanged;

    protected override void OnDisable() => ServiceLocator.NavigationSystem.OnActiveSceneChanged -= OnActiveSceneChanged;

    /// <summary>The button follows the new balance of coupons.</summary>
    void OnActiveSceneChanged(string before, string now)
    {
        if (before == SeasonalCouponsBuySceneController.SceneName && now == SceneObject.Scene.Name && CurrentTournamentId.Length > 0)
            Init(CurrentTournamentId);
    }

    IEnumerator DOInit()
    {
        if (tournamentManager.HasToReload)
        {
            var (end, isAnswered) = (Time.Now + LongestAnswer, false);
            tournamentManager.GetTournament(_ => isAnswered = true);
            // When its weekend is gone, the server says so, and knows of no result.
            yield return new WaitUntil(() => isAnswered || !tournamentManager.HasToReload || !Config.IsVisible() || Time.Now > end);
            // How the last round ended decides what can be done here.
            if (tournamentManager.HasToReload)
            {
                if (isAnswered)
                    ToastManager.ShowLocalized("tournament_result_elsewhere", ToastType.Info, 6);
                else if (Config.IsVisible())
                    ToastManager.ShowLocalized("serverNotRespondingRetry", ToastType.Error, 3.5f);
                ServiceLocator.NavigationSystem.EnqueueNavigation(MultiTournamentSceneController.SceneName);
                yield break;
            }
        }

        MoveTitle(shown: true);
        tournamentGraphController.SetPics(ServiceLocator.MultiTournamentManager.ConfigOrPackaged.teams, playerPic);
        tournamentGraphController.ResetGraph();
        var status = tournamentManager.Status;
        Log.Info($"[Tournament] state: {status} turn: {tournamentManager.CurrentTurn}");
        MarkCurrentColumn(status is TournamentStatus.SUBSCRIBED or TournamentStatus.PLAYING ? tournamentManager.CurrentTurn : -1);
        SetupTournamentSubtitle(status == TournamentStatus.WON ? TournamentSubtitle.Won : TournamentSubtitle.NotWon);
        switch (status)
        {
            case TournamentStatus.SUBSCRIBED or TournamentStatus.PLAYING:
                SetupButton(Config.IsActive() ? ButtonAction.Play : ButtonAction.Concluded);
                UpdateGraph(null);
                break;
            case TournamentStatus.LOST:
                SetupButton(Config.IsActive() ? ButtonAction.Subscription : ButtonAction.Concluded);
                UpdateGraph(TellOfDefeat);
                break;
            case TournamentStatus.WON:
                playButton.SceneObject.SetActive(false);
                UpdateGraph(() =>
                {
                    particles.Burst(40, 900);
                    SetupButton(ButtonAction.Redeem);
                });
                break;
            case TournamentStatus.NOT_SUBSCRIBED or TournamentStatus.REDEEMED:
                SetupButton(Config.IsActive() ? ButtonAction.Subscription : ButtonAction.Concluded);
                tournamentGraphController.Show();
                break;
            default:
                Log.Error($"Tournament state not defined {status}");
                tournamentGraphController.Show();
                break;
        }

        if (status == TournamentStatus.WON)
            yield break;
        yield return new WaitUntil(() => action is ButtonAction.Play or ButtonAction.Subscription && !Config.IsActive());
        SetupButton(ButtonAction.Concluded);
    }

    void UpdateGraph(Action? onComplete)
    {
        var (current, team, isShown) = (tournamentManager.CurrentTurn, tournamentManager.MyTeamID, tournamentManager.AnimationShown.IsSet);
        if (current == 0 && !isShown && tournamentManager.GetTurn(0) is { } draw)
            tournamentGraphController.StartTournamentAnimation(draw, team, () => tournamentManager.AnimationShown.IsSet = true);
        else
            for (var turn = 0; turn < Math.Max(1, current); turn++)
                tournamentGraphController.FillGraphColumn(turn, tournamentManager.GetTurn(turn), team, GraphFillAnimation.None, null);
        if (current == 0)
            onComplete?.Invoke();
        else
            tournamentGraphController.FillGraphColumn(
                current, tournamentManager.GetTurn(current), team, isShown ? GraphFillAnimation.None : GraphFillAnimation.Normal, () =>
                {
                    tournamentManager.AnimationShown.IsSet = true;
                    onComplete?.Invoke();
                });
    }

    void TellOfDefeat()
    {
        if (tournamentManager.LostShown.IsSet)
            return;
        tournamentManager.LostShown.IsSet = true;
        tournamentManager.CalcPrizes(() =>
        {
            var (tokens, coins) = (tournamentManager.PrizeTokens, tournamentManager.PrizeCoins);
            tournamentManager.CalcPrizes(() =>
            {
                if (this.IsPresent())
                    ServiceLocator.NavigationSystem.EnqueueNavigation(TournamentLoseSceneController.SceneName, new TournamentLoseContext(
                        $"tournament_lose_phrase_{GetLoseTurn()}", Config.IsGold(), tokens, coins, tournamentManager.PrizeTokens,
                        tournamentManager.PrizeCoins));
            }, -1);
        }, 0);
    }

    /// <summary>It grows in when the bracket has come, and is gone before anything else takes its place.</summary>
    void MoveTitle(bool shown)
    {
        var title = titleText.Transform;
        Tweens.Kill(title);
        if (shown)
            title.LocalScale = new Vector3(0, 0, 1);
        title.TweenScale(shown ? 1 : 0, shown ? 0.35 : 0.2).SetEase(Ease.OutQuad);
    }

    void SetupTournamentSubtitle(TournamentSubtitle line) =>
        subtitle.Text = (line == TournamentSubtitle.Won ? "tournament_subtitle_won" : "tournament_subtitle_not_won").GetLocalization();

    void MarkCurrentColumn(int current)
    {
        foreach (var (phase, pill) in columnHeaders)
        {
            pill.GetComponent<Image>()!.Sprite = Sprites.Get(phase == current ? "ui/pill-sun" : "ui/pill-dark");
            var label = pill.GetComponentInChildren<TextLabel>(includeInactive: true)!;
            label.Color = phase == current ? Theme.OnSun : Theme.Mist;
            label.Shadow = phase == current ? null : new TextShadow(Theme.Shadow);
        }
    }

    /// <summary>The avatars are round; the picture of a social network is cut to match.</summary>
    static Sprite GenerateUserPic(Texture texture)
    {
        if (ServiceLocator.RuzuraDeze is not { SocialNetwork: not null } user
            || ServiceLocator.AvatarsBundleConfig[user.AvatarId ?? ""].IsPresent())
            return new(texture);
        var round = TrimTexture(texture);
        TextureScale.Bilinear(round, 128, 128);
        return new(round);
    }

    /// <summary>The largest circle in its middle, on a transparent square.</summary>
    static Texture TrimTexture(Texture source)
    {
        var side = Math.Min(source.Width, source.Height);
        var pixels = source.GetPixels((source.Width - side) / 2, (source.Height - side) / 2, side, side);
        var radius = side / 2f - 1;
        for (var i = 0; i < pixels.Length; i++)
            if (MathF.Pow(i % side - radius, 2) + MathF.Pow(i / side - radius, 2) > radius * radius)
                pixels[i] = Color.Clear;
        var round = Texture.Blank(side, side);
        round.SetPixels(pixels);
        round.Apply();
        return round;
    }
}
