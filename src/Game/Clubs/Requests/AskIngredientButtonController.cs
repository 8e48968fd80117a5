namespace Harbinet.Club;

/// <summary>Asks the club for an ingredient, and counts down until the player may ask again.</summary>
public sealed class AskIngredientButtonController : Component
{
    const float Dimmed = 0.5f;

    public TimerController timer = null!;
    public TextLabel demanderText = null!;
    public Image buttonImage = null!;

    static ClubManager Clubs => ServiceLocator.ClubManager;

    public static Element Build() => Driven<AskIngredientButtonController>(static it => Area(
        TealButton("club_ask".GetLocalization(), it.OnIngredientRequestPressed, "clubs/ask", 34).Fill().Named("ask").Do(built =>
        {
            it.demanderText = built.GetComponentInChildren<TextLabel>(includeInactive: true)!;
            it.buttonImage = built.GetComponentInChildren<Image>(includeInactive: true)!;
        }),
        TimerPill(200).At(new Vector2(0.5f), 0, 4).With<CanvasGroup>(static group => group.BlocksRaycasts = false)
            .Out<TimerController>(timer => it.timer = timer)))
        // Without kitchens there is nothing to ask for.
        .Hidden(!ServiceLocator.FeatureBlockModel.IsFeatureEnabled("foodPalace"));

    public void ReinitializeButton(ClubReloadEvent.Type type)
    {
        Log.Info($"[INGREDIENT BUTTON] reload received {type}");
        InitializeButton();
    }

    public void InitializeButton()
    {
        var (isMember, mayAsk) = (Clubs.IsMyClubExistent, Clubs.CanRequestIngredient);
        var shade = isMember && mayAsk ? 1 : Dimmed;
        buttonImage.Color = new Color(shade, shade, shade, 1);
        // The time stands in the place of the sign and the word.
        demanderText.Transform.Parent!.SceneObject.SetActive(isMember && mayAsk);
        timer.SceneObject.SetActive(isMember && !mayAsk);
        if (!isMember || mayAsk)
            return;
        timer.OnEndTimer.RemoveListener(InitializeButton);
        timer.CountDownTo(Clubs.NextIngredientRequestDate);
        timer.OnEndTimer.AddListener(InitializeButton);
    }

    public void OnIngredientRequestPressed()
    {
        if (Clubs.CanRequestIngredient)
            ServiceLocator.NavigationSystem.NavigateImmediate(FoodRequestController.SceneName);
        else
            ToastManager.Show("next_request_in".GetLocalization(
                Clubs.MissingTimeToNextRequest.ToString(@"hh\:mm\:ss", System.Globalization.CultureInfo.InvariantCulture)), ToastType.Wait);
    }

    protected override void OnEnable()
    {
        ListenWhileEnabled(ServiceLocator.ClubReloadEvent, ReinitializeButton);
        InitializeButton();
    }
}
