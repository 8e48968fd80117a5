namespace Harbinet.Club;

[Scene(FoodRequestController.SceneName)]
sealed class FoodRequestPopup : PopupScene<FoodRequestController>
{
    protected override PopupShape? Shape => ScreenShape.IsLandscape ? new(new Vector2(1100, 920)) : PopupShape.OfHeight(1200);

    protected override Element Content(FoodRequestController popup) =>
        PopupPanel("ingredients_request_title".GetLocalization(), popup.Close, false,
            Text("ingredients_request_hint".GetLocalization(), 30, Theme.Muted, wrap: true).Top(70, 118, 60),
            ScrollView(Axis.Vertical, 0).Named("ingredients").Fill(44, 200, 44, 196)
                .With<RecyclingList>(list => (popup.list, list.Spacing, list.Padding) = (list, Theme.ButtonGap, new(0, 0, 20, 10))),
            SunButton("ingredients_request_choose".GetLocalization(), () => popup.OnConfirmPressed().Forget())
                .Named("ask the club").Bottom(126, 52, 56)
                .Out<Button>(button => popup.mainButton = button).Out<TextLabel>(label => popup.confirmButtonText = label));
}

/// <summary>Chooses what to ask the club for.</summary>
public sealed class FoodRequestController : PopupSceneController, IRecyclingListDelegate
{
    public const string SceneName = "FoodRequestPopup";

    const float RowHeight = 195;

    public readonly StringEvent IngredientClickedEvent = new();
    public Element template = IngredientLineRequestViewCell.Build();
    public RecyclingList list = null!;
    public TextLabel confirmButtonText = null!;
    public Button mainButton = null!;

    readonly List<(string id, long quantity)?[]> ingredientData = [];
    string cachedID = "";
    bool isAsking;

    static ClubManager Clubs => ServiceLocator.ClubManager;

    public void Fill(IEnumerable<(string id, long quantity)>? pairs)
    {
        if (pairs is null)
            return;
        foreach (var row in pairs.Chunk(IngredientLineRequestViewCell.Places))
        {
            var line = new (string id, long quantity)?[IngredientLineRequestViewCell.Places];
            for (var i = 0; i < row.Length; i++)
                line[i] = row[i];
            ingredientData.Add(line);
        }

        list.Delegate = this;
        list.ReloadData(0);
    }

    public void OnIngredientSelected(string id)
    {
        cachedID = id;
        mainButton.Interactable = true;
        confirmButtonText.Text = "ingredients_request_ask".GetLocalization(ServiceLocator.MainConfig.donationConfig.MaxTransactions);
    }

    public async Task OnConfirmPressed()
    {
        if (cachedID.Length == 0 || isAsking)
            return;
        isAsking = true;
        try
        {
            if (await Clubs.RequestIngredient(cachedID) is { success: true })
                Clubs.NextIngredientRequestDate = ServiceLocator.NowProvider.UtcNow
                    + Sorvel.Duration.Parse(ServiceLocator.MainConfig.donationConfig.CooldownDurationReceive);
            else
                ToastManager.ShowLocalized("ingredients_request_refused", ToastType.Error);
            ServiceLocator.ClubReloadEvent.RaiseEvent(ClubReloadEvent.Type.DonationDone);
            if (this.IsPresent())
                Close();
        }
        catch (Exception error)
        {
            ExceptionHandler.HandleException(error);
            ToastManager.ShowLocalized("video_reward_button_internet_not_reachable", ToastType.Error);
        }

        isAsking = false;
    }

    public int GetCellCount(RecyclingList list) => ingredientData.Count;

    public float GetCellSize(RecyclingList list, int dataIndex) => RowHeight;

    public RecyclingCell GetCell(RecyclingList list, int dataIndex, int cellIndex)
    {
        var cell = list.GetCell<IngredientLineRequestViewCell>(template);
        cell.SetData(ingredientData[dataIndex], IngredientClickedEvent, cachedID);
        return cell;
    }

    protected override void OnStart()
    {
        mainButton.Interactable = false;
        Fill(ServiceLocator.FoodPalaceManager.AskableIngredients());
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ListenWhileEnabled(IngredientClickedEvent, OnIngredientSelected);
    }
}
