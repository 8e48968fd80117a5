using Harbinet.Analytics.Events;
using Harbinet.Home;

namespace Harbinet.Support;

/// <summary>Asks for a rating: perhaps first whether the player likes the game, then for stars.</summary>
public sealed class RateUsV2PopupSceneController : PopupSceneController
{
    public const string SceneName = "RateUsV2Popup";

    const string RateUsV2HeaderLikeStep1 = "rateUsV2Header_likeStep1";
    const string RateUsV2HeaderRate = "rateUsV2Header_rate";
    const string RateUsV2HeaderRateNoGift = "rateUsV2Header_rateNoGift";

    /// <summary>What analytics call the answers.</summary>
    const int No = 1, Yes = 2;

    public TextLabel headerText = null!;
    public RectTransform cardsSocket = null!, giftSocket = null!, starSocket = null!, buttonSocket = null!, starSliderSocket = null!,
        rateUsTextSocket = null!;
    public Button noButton = null!, yesButton = null!;
    public RateUsV2Slider rateSlider = null!;

    /// <summary>Brings the stars in after a yes.</summary>
    public StepSequencePlayer switchStepSequenceController = null!;

    bool _isYesOrNoPopup, _hasSaidNo, _canNavigateBack, isClosing;
    RateUsV2SceneContext? _context;

    public RateUsV2PopupSceneController() => backBehaviour = BackBehaviour.Custom;

    public bool RegistersVote => _context is { RegisterUserAction: true };

    static RateUsV2DataModel Rating => ServiceLocator.RateUsV2DataModel;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not RateUsV2SceneContext rating)
            return;
        _context = rating;
        if (ServiceLocator.MainConfig.rateUsV2Config.buttonsPopupEnabled && rating is { Notification.iteration: 0, IsLiked: false })
            AskYesOrNo();
        else
            AskForStars();
    }

    public override BackButtonData GetBackCustomData()
    {
        if (_canNavigateBack)
            return new(BackBehaviour.Default, HomePanelController.SceneName);
        OnBackButtonClick().Forget();
        return new(BackBehaviour.Blocked, HomePanelController.SceneName);
    }

    public async Task OnFinalizingRating(int currentRating)
    {
        Rating.SendAnalytic(currentRating, GlobalRating_RatingType.store, _context?.Notification.triggerId);
        if (RegistersVote)
            await Rating.RegisterUserAction(currentRating);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        rateSlider.extRes.HandedOver += GoOn;
    }

    protected override void OnDisable()
    {
        rateSlider.extRes.HandedOver -= GoOn;
        base.OnDisable();
    }

    protected override void OnFocus(bool focused)
    {
        if (focused)
            GoOn();
    }

    protected override void OnPause(bool paused) => OnFocus(!paused);

    void GoOn()
    {
        if (rateSlider.HasRatedApp && !Rating.isRedeeming && !isClosing)
            CheckNextState(RegistersVote ? Rating.LastNotification : null);
    }

    void CheckNextState(RateUsV2Notification? nextState)
    {
        if (nextState?.State == RatingState.ShouldRedeem)
            Rating.GoToRedeem(_context!.DestinationScene);
        else
            OnBackButtonClick().Forget();
    }

    void AskYesOrNo()
    {
        _isYesOrNoPopup = true;
        Show(RateUsV2HeaderLikeStep1, cardsSocket, buttonSocket);
        noButton.OnClick.RemoveAllListeners();
        yesButton.OnClick.RemoveAllListeners();
        noButton.OnClick.AddListener(() => Refuse().Forget());
        yesButton.OnClick.AddListener(() =>
        {
            (_isYesOrNoPopup, _context!.IsLiked) = (false, true);
            Rating.SendAnalytic(Yes, GlobalRating_RatingType.yes_no, _context.Notification.triggerId);
            AskForStars();
            switchStepSequenceController.Play();
        });
    }

    void AskForStars()
    {
        var state = _context!.Notification.State;
        if (state == RatingState.ShouldVoteAndRedeem)
            Show(RateUsV2HeaderRate, giftSocket, starSliderSocket, rateUsTextSocket);
        else if (state == RatingState.ShouldVoteNoRedeem)
            Show(RateUsV2HeaderRateNoGift, starSocket, starSliderSocket);
    }

    void Show(string header, params ReadOnlySpan<RectTransform> parts)
    {
        headerText.Text = header.GetLocalization();
        foreach (var socket in (RectTransform[])[cardsSocket, giftSocket, starSocket, buttonSocket, starSliderSocket, rateUsTextSocket])
            socket.SceneObject.SetActive(parts.Contains(socket));
    }

    async Task Refuse()
    {
        (_isYesOrNoPopup, _hasSaidNo) = (false, true);
        Rating.SendAnalytic(No, GlobalRating_RatingType.yes_no, _context!.Notification.triggerId);
        await OnBackButtonClick();
    }

    /// <summary>
    /// Tells of a popup that is closed without a vote, and closes it. A line that is down holds nobody here: the server asks again.
    /// </summary>
    async Task OnBackButtonClick()
    {
        if (isClosing)
            return;
        isClosing = true;
        try
        {
            if (!rateSlider.HasRatedApp && !_hasSaidNo && !(Rating.isAnalyticSent && Rating.isActionRegistered))
                Rating.SendAnalytic(
                    0, _isYesOrNoPopup ? GlobalRating_RatingType.yes_no : GlobalRating_RatingType.store, _context?.Notification.triggerId);
            if (RegistersVote && !Rating.isActionRegistered)
                await Rating.RegisterUserAction(0);
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
        }

        _canNavigateBack = true;
        ServiceLocator.NavigationSystem.EnqueueNavigationBack();
    }
}
