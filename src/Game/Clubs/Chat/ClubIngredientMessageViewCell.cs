using System.Globalization;
using Harbinet.Economy;
using Harbinet.NewHome;
using Harbinet.Players;
using Harbinet.Restaurant;
using Harbinet.Social;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Club;

/// <summary>A member's request for an ingredient, which others can fill.</summary>
public sealed class ClubIngredientMessageViewCell : RecyclingCell
{
    const string GiftsKey = "donationsToClub";
    const int GiftsForToken = 10;
    const double FlightSeconds = 0.35;
    const float ButtonRoom = 226;

    public TextLabel userName = null!, ingredientText = null!, ingredientQuantity = null!;
    public Image ingredientPicture = null!;
    public BarFillerV2 progressSlider = null!;
    public Button donateButton = null!;
    public RectTransform details = null!;
    public SceneObject completedText = null!;
    public List<SceneObject> objectToDeactivate = [];
    public ProfileFillerV2 portrait = null!;

    IngredientRequest? request;
    string requestId = "";
    bool isGiving, isFlying;

    static ClubManager Clubs => ServiceLocator.ClubManager;

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    bool IsMe => request?.user_id == ServiceLocator.UserId;

    public static Element Build() => Driven<ClubIngredientMessageViewCell>(static cell => Area(
        PlayerPortrait(88).At(new Vector2(0, 1), 62, -78).Out<ProfileFillerV2>(it => cell.portrait = it),
        Text("", 26, Theme.Teal, FontWeight.ExtraBold, TextAlignment.CapitalLeft).Verbatim().Top(40)
            .Do(static built => built.RectTransform!.OffsetMin = built.RectTransform!.OffsetMin with { X = 144 })
            .Out<TextLabel>(label => cell.userName = label),
        Area(
            Picture("chat/balloon-theirs").Fill(),
            Picture("chat/tail-theirs").Do(static built =>
            {
                var tail = built.RectTransform!;
                (tail.AnchorMin, tail.AnchorMax, tail.AnchoredPosition) = (Vector2.UnitY, Vector2.UnitY, new(0, -44));
            }),
            Area(Picture("ui/well").Fill(),
                Icon("icons/ingredients", 92).At(new Vector2(0.5f)).Out<Image>(image => cell.ingredientPicture = image))
                .Size(112, 112).At(new Vector2(0, 0.5f), 76),
            Area(
                Text("", align: TextAlignment.CapitalLeft).Fill(0, 62, 160, 18).Out<TextLabel>(label => cell.ingredientText = label),
                Text("", Theme.SmallestText, Theme.Muted, align: TextAlignment.CapitalRight).Fill(200, 62, 0, 18)
                    .Out<TextLabel>(label => cell.ingredientQuantity = label).Do(cell.objectToDeactivate.Add),
                Area(ProgressBar(0, 5, format: "{0} / {1}").Fill().Out<BarFillerV2>(bar => cell.progressSlider = bar)).Bottom(40, 22)
                    .Do(cell.objectToDeactivate.Add),
                Text("club_request_full".GetLocalization(), 28, Theme.Gain, FontWeight.ExtraBold, TextAlignment.CapitalLeft)
                    .Bottom(40, 22).Hidden().Do(built => cell.completedText = built)
            ).Fill(148, 0, ButtonRoom, 0).Do(built => cell.details = built.RectTransform!),
            TealButton("club_give".GetLocalization(), cell.OnGivePressed, size: 34).Named("give").Size(180, 92)
                .At(new Vector2(1, 0.5f), -114, -2).Out<Button>(button => cell.donateButton = button)
        ).Fill(136, 8, 24, 40)));

    public void SetData(ZivazoChatMessage message)
    {
        var asked = message as ClubChatSpecialMessage ?? new(message, shown: true);
        isFlying = false;
        requestId = asked.specialContent.donationId;
        request = Clubs.clubData?.ingredient_requests?.Find(known => known.id == requestId);
        userName.Text = RuzuraDeze.FormatUserName(message.senderName);
        if (Clubs.clubData?.Find(message.senderId) is { } member)
            portrait.Show(member.GetUser());
        if (!message.shown)
            Transform.TweenPunchScale(new Vector3(0.06f, 0.06f, 0), 0.35, vibrations: 0, elasticity: 0).SetEase(Ease.OutBack);
        message.shown = true;
        UpdateGraphics();
    }

    /// <param name="isMoving">The bar grows; otherwise it stands as it is from the beginning.</param>
    public void UpdateGraphics(bool isMoving = false)
    {
        if (request is not { } asked)
            return;
        var (given, owned) = (Math.Clamp(asked.qty, 0, asked.req_qty), Palace.GetIngredientQuantity(asked.IngredientId));
        progressSlider.MaxValue = asked.req_qty;
        if (given > progressSlider.CurrentValue && isMoving)
            progressSlider.Target = given;
        else
        {
            progressSlider.ResetBar();
            progressSlider.CurrentValue = given;
        }

        IngredientIcon.Show(ingredientPicture, asked.ingredient_id);
        ingredientText.Text = "club_needs".GetLocalization(Palace.GetIngredientLocalizedName(asked.ingredient_id));
        ingredientQuantity.Text = "club_you_have".GetLocalization(owned.ToString(CultureInfo.InvariantCulture));
        var isFull = asked.qty >= asked.req_qty;
        completedText.SetActive(isFull);
        objectToDeactivate.ForEach(part => part.SetActive(!isFull));
        donateButton.SceneObject.SetActive(!isFull && !IsMe);
        details.OffsetMax = details.OffsetMax with { X = isFull || IsMe ? -36 : -ButtonRoom };
        donateButton.Interactable = owned >= 1 && !isGiving;
    }

    /// <summary>After a gift to somebody in the club.</summary>
    public void RecalcDonations(List<IngredientRequest> requests)
    {
        if (requests.Find(known => known.id == requestId) is not { } changed)
            return;
        request = changed;
        // The player's own gift moves the bar when it gets there.
        if (isGiving || isFlying)
            return;
        UpdateGraphics(isMoving: true);
        TellOfFull(changed);
    }

    public void IngredientDonate(string requestID, string ingredientId, string toUserId)
    {
        if (isGiving)
            return;
        isGiving = true;
        donateButton.Interactable = false;
        // The server's push comes before its answer, so the strip's beginning is read first.
        var before = Services.Get<ISorvelUserdata>().GetDataValue<int>(GiftsKey);
        var hold = ServiceLocator.CgaController.Hold(this);
        Clubs.DonateIngredient(requestID, ingredientId, toUserId, _ =>
        {
            UpdateDonationTokens(before);
            hold.Release();
            isGiving = false;
            // The row may show another request by now, whose button was off for as long.
            if (requestId != requestID)
                End();
            else if (this.IsPresent())
                Fly();
        }, _ =>
        {
            hold.Release();
            End();
            ServiceLocator.ClubReloadEvent.RaiseEvent(ClubReloadEvent.Type.DonationFulfilled);
        });
    }

    protected override void OnEnable() => Clubs.OnDonationReceived += RecalcDonations;

    protected override void OnDisable() => Clubs.OnDonationReceived -= RecalcDonations;

    static void UpdateDonationTokens(int before) =>
        UserInfoBarComponent.Instance?.ShowProgressBar(CurrencyType.Tokens, before, before + 1, GiftsForToken, delay: 0);

    static void TellOfFull(IngredientRequest request)
    {
        if (request.qty >= request.req_qty)
            ServiceLocator.ClubReloadEvent.RaiseEvent(ClubReloadEvent.Type.DonationFulfilled);
    }

    /// <summary>The gift goes from the button into the bar.</summary>
    void Fly()
    {
        isFlying = true;
        var filled = request;
        var gift = Icon("icons/ingredients", 72)(Transform);
        gift.GetComponent<Image>()!.Sprite = ingredientPicture.Sprite;
        gift.Transform.Position = donateButton.Transform.Position;
        gift.Transform.TweenScale(0.6f, FlightSeconds);
        gift.Transform.TweenMove(progressSlider.bar.Position + new Vector3(progressSlider.bar.Width / 2, 0, 0), FlightSeconds)
            .SetEase(Ease.InQuad).OnComplete(() =>
            {
                Destroy(gift);
                FXController.Instance?.PlaySound(SoundId.donation);
                // The row may have been filled anew meanwhile.
                if (isFlying && this.IsPresent())
                {
                    isFlying = false;
                    UpdateGraphics(isMoving: true);
                }

                if (filled is not null)
                    TellOfFull(filled);
            });
    }

    void OnGivePressed()
    {
        if (request is { } asked)
            IngredientDonate(asked.id, asked.ingredient_id, asked.user_id);
    }

    void End()
    {
        isGiving = false;
        if (this.IsPresent())
            UpdateGraphics();
    }
}
