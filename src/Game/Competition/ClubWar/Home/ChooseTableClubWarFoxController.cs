using BalloonSystem;
using Harbinet.Home;
using Harbinet.NewHome.RedeemChestPanel;
using Zivazo.CurrencyAnimation;

namespace Harbinet.ClubWarTower;

/// <summary>The fox who leans into the chooser while there is a war, takes the swords that a match has brought, and leads to it.</summary>
public sealed class ChooseTableClubWarFoxController : Authority, IEntryPointHandler<EnterPanel>
{
    const string Speech1 = "choose_table_fox_speech_1";
    const string Speech2 = "choose_table_fox_speech_2";
    const string Speech3 = "choose_table_fox_speech_3";

    const float HiddenX = -400, ShownX = 50, SlideDelay = 1.25f, SlideDuration = 0.25f;

    public RectTransform mainRect = null!;
    public Transform balloonSocket = null!, swordsSocket = null!;
    public Button button = null!;

    AuthorityDirective? _authorityDirective;

    /// <summary>Ends the swords' flight when the player goes on: it would lie over the next screen.</summary>
    CancellationTokenSource flight = new();

    /// <summary>Won in the last match, and not counted by the fox yet.</summary>
    public static long SwordsGainedFromEndMatch
    {
        get => ServiceLocator.ClubWarDataModel.SwordsGainedFromEndMatch;
        set => ServiceLocator.ClubWarDataModel.SwordsGainedFromEndMatch = value;
    }

    public override float Priority => AuthorityPriority.ClubWarFox;

    public static Element Build() => Point().Named("war-fox").With<ChooseTableClubWarFoxController>(static fox => Area(
            // The picture's left edge lies on the window's.
            Picture("war/fox-peek").At(new Vector2(0.5f), -ShownX, 0).Pressable().Out<Button>(built => fox.button = built),
            // Upright he speaks below the table's chest, which hangs beside his head.
            Point().In(new(0.5f, 0.5f, 230 - ShownX, -156), new(0.5f, 0.5f, 240 - ShownX, 60))
                .Do(built => fox.balloonSocket = built.Transform),
            Point().At(new Vector2(0.5f), 170 - ShownX, 0).Do(built => fox.swordsSocket = built.Transform)
        ).Size(0, 0).Hidden().Do(built => fox.mainRect = built.RectTransform!)(fox.Transform));

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (_authorityDirective is not { } directive)
            return AuthorityDirective.Continue;
        _authorityDirective = null;
        var (swords, text) = (SwordsGainedFromEndMatch,
            (SwordsGainedFromEndMatch >= 1 ? Speech3 : ServiceLocator.RuzuraDeze is { IsInClub: true } ? Speech1 : Speech2)
                .GetLocalization());
        SwordsGainedFromEndMatch = 0;
        if (directive == AuthorityDirective.Continue)
        {
            // What the swords are for needn't be said at every visit.
            if (!ServiceLocator.ClubWarDataModel.HasFoxSpoken)
                ShowBalloon(text);
            ServiceLocator.ClubWarDataModel.HasFoxSpoken = true;
        }
        else
        {
            flight = new();
            // Over the cards, which can be used meanwhile.
            RewardGainedAnimationManager.Animate(
                new AnimationParams { Scale = 0.55f, UseBlackOverlay = false }, flight.Token, new CustomRewardAnimationParams
                {
                    Amount = swords, Sprite = ServiceLocator.ClientPrizeIcons.GetSprite(RedeemableType.ClubWarSword), Target = swordsSocket,
                    RewardId = Consts.CurrencyClubWarSword, DisplayTextAmount = false, OverrideParticleDelay = SlideDelay,
                    OnParticleSequenceCompleted = () => ShowBalloon(text),
                }).Forget();
        }

        return directive;
    }

    public void Test()
    {
        SwordsGainedFromEndMatch = 5;
        ShowFox();
    }

    /// <summary>The fox must have come before the panel asks its rules, which is before the first frame.</summary>
    protected override void OnEnable()
    {
        SceneManager.ActiveSceneChanged += EndFlight;
        if (!mainRect.SceneObject.ActiveSelf && ServiceLocator.FeatureBlockModel.IsFeatureEnabled(nameof(FeatureBlockList.events))
            && ClubWarV2SpecialEvent.OfHome is { IsAvailable: true, IsPlayable: true }
            && ServiceLocator.ClubWarDataModel.WarEndBattlesDate > ServiceLocator.NowProvider.UtcNow)
            _authorityDirective = ShowFox();
        else
            // The boosters wait until he has taken them.
            SwordsGainedFromEndMatch = 0;
    }

    protected override void OnDisable()
    {
        SceneManager.ActiveSceneChanged -= EndFlight;
        flight.Cancel();
        SwordsGainedFromEndMatch = 0;
    }

    void EndFlight(Scene? before, Scene now)
    {
        if (now != SceneObject.Scene)
            flight.Cancel();
    }

    AuthorityDirective ShowFox()
    {
        var swords = SwordsGainedFromEndMatch;
        mainRect.SceneObject.SetActive(true);
        mainRect.AnchoredPosition = mainRect.AnchoredPosition with { X = HiddenX };
        mainRect.TweenAnchorPositionX(ShownX, SlideDuration).SetEase(Ease.OutQuad).SetDelay(SlideDelay);
        button.OnClick.RemoveAllListeners();
        button.OnClick.AddListener(static () =>
        {
            if (ClubWarV2SpecialEvent.OfHome is { } war)
                war.OnClick();
            else
                ServiceLocator.NavigationSystem.NavigateImmediate(ServiceLocator.ClubWarDataModel.MainPanelSceneName);
        });
        return swords > 0 ? AuthorityDirective.Break : AuthorityDirective.Continue;
    }

    void ShowBalloon(string text) => BalloonManager.Show(new(balloonSocket, text, sortingLayer: "Toast", sortingOrder: 5000)
    {
        // Upright there is little height below the chest, but the window's whole width. The pointer stays at his hand.
        FindSide = static balloon => (balloon.BalloonWidth, balloon.TrianglePercentagePosition, balloon.Offset) = ScreenShape.IsLandscape
            ? (400, 0.5f, Vector2.Zero)
            : (600, 0.65f, new(0, -65)),
        Orientation = Orientation.Right, ShowDuration = 10, TextSize = TextSize.Normal,
        ClosureType = ClosureType.FromAnyInput | ClosureType.Automatic,
    });
}
