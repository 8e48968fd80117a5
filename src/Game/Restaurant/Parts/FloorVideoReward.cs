using Harbinet.Ads;

namespace Harbinet.Restaurant;

/// <summary>Hides the video's part.</summary>
public sealed class FloorVideoRewardMessageRelease : FloorPartMessage;

/// <summary>The video was asked for on the card of a dish that can be cooked, to which it leads back.</summary>
public sealed class FloorVideoRewardNavigatedFromReady : FloorPartMessage;

/// <summary>Plays a video at once, and then shortens the dish or changes it.</summary>
public sealed class FloorVideoReward : FloorPart
{
    public sealed class FloorVideoRewardData(Floor floor) : FloorPartData(floor)
    {
        /// <summary>The key of the text that says what the video is for.</summary>
        public string PurposeKey { get; init; } = "";

        public VideoType VideoType { get; init; }
    }

    const float ToastSeconds = 3.5f;

    /// <summary>What the server will take off.</summary>
    static readonly TimeSpan Cut = TimeSpan.FromHours(2);

    public VideoRewardButton videoRewardScript = null!;
    public PhraseLocalizationRichTextUI purposeLocalization = null!;
    public BarFillerV2 timeBar = null!;
    public TimerController timerController = null!;
    public TextLabel reducedTimeText = null!;

    FloorVideoRewardData? videoData;
    bool fromReady;

    /// <summary>A press of the bar's button tries again; a floor that is only refreshed plays nothing.</summary>
    FloorVideoRewardData? played;

    public override void ConfigureData(Floor floorData)
    {
        videoData = floorData as FloorVideoRewardData
            ?? throw new ArgumentException("[FloorVideoReward] Data type is wrong!", nameof(floorData));
        StopListening();
        videoRewardScript.OnVideoError.AddListener(OnVideoError);
        videoRewardScript.videoType = videoData.VideoType;
        purposeLocalization.SetAndUpdate(videoData.PurposeKey);
        switch (videoData.VideoType)
        {
            case VideoType.FoodPalaceChangeRecipe:
                videoRewardScript.OnVideoCompleted.AddListener(OnVideoCompletedChangeRecipe);
                timeBar.SceneObject.SetActive(false);
                reducedTimeText.SceneObject.SetActive(false);
                break;
            case VideoType.FoodPalaceReduceTime:
                videoRewardScript.OnVideoCompleted.AddListener(OnVideoCompletedReduceTime);
                ShowCut(videoData.currentRecipe);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(floorData), videoData.VideoType, "No video of a floor's.");
        }

        if (played == videoData)
            return;
        played = videoData;
        videoRewardScript.OnVideoButtonPressed();
        LayoutRebuilder.ForceRebuildImmediate(RectTransform);
    }

    public void OnCancel()
    {
        if (videoData is not { } floor)
            return;
        switch (floor.VideoType)
        {
            case VideoType.FoodPalaceReduceTime:
                break;
            case VideoType.FoodPalaceChangeRecipe when fromReady:
                floor.GetPart?.Invoke(FloorPartType.RecipeReady, false);
                break;
            case VideoType.FoodPalaceChangeRecipe:
                floor.GetPart?.Invoke(FloorPartType.RecipeInfo, true);
                floor.SendMessage?.Invoke(new(FloorPartType.RecipeInfo, new FloorRecipeInfoMessage()));
                break;
            default:
                throw new InvalidOperationException($"'{floor.VideoType}' is no video of a floor's.");
        }

        floor.ReleasePart?.Invoke(FloorPartType.VideoReward);
        if (floor.VideoType == VideoType.FoodPalaceReduceTime)
            floor.Reload();
    }

    public void OnVideoCompletedReduceTime() => Spend(Palace.ReduceProductionTime);

    public void OnVideoCompletedChangeRecipe() =>
        Spend((position, done, failed, ended) => Palace.ChangeRecipe(position, done, failed, ended).Forget());

    public void OnVideoError() => ToastManager.ShowLocalized("video_reward_button_internet_not_reachable", ToastType.Error, ToastSeconds);

    public override void MessageReceived(FloorPartMessage? message)
    {
        if (message is FloorVideoRewardMessageRelease)
            videoData?.ReleasePart?.Invoke(FloorPartType.VideoReward);
        else if (message is FloorVideoRewardNavigatedFromReady)
            fromReady = true;
    }

    /// <summary>The next floor that gets this part must not answer for the last one's video.</summary>
    protected internal override void OnRelease()
    {
        StopListening();
        (fromReady, played) = (false, null);
    }

    void ShowCut(Recipe? recipe)
    {
        timeBar.SceneObject.SetActive(true);
        reducedTimeText.SceneObject.SetActive(true);
        var end = recipe?.completionDate ?? Now;
        var left = (int)(end - Now).TotalSeconds;
        timeBar.MaxValue = recipe?.duration ?? 0;
        timeBar.CurrentValue = left;
        timeBar.Target = MathF.Max(0, left - (float)Cut.TotalSeconds);
        timerController.Initialize(end - Cut, reset: true);
        reducedTimeText.Text = timerController.GetFormattedText();
    }

    /// <summary>The part may serve another floor by the time of the answer, so it lets go of this one by the floor's own data.</summary>
    void Spend(Action<int, Action<ServerData_Error?>, Action<Exception>, Action> call)
    {
        if (videoData is not { } floor)
            return;
        StopListening();
        call(floor.orderInBuilding,
            _ => floor.Reload(),
            error =>
            {
                ExceptionHandler.HandleException(error);
                OnVideoError();
                floor.Reload();
            },
            () => floor.ReleasePart?.Invoke(FloorPartType.VideoReward));
    }

    void StopListening()
    {
        videoRewardScript.OnVideoCompleted.RemoveAllListeners();
        videoRewardScript.OnVideoError.RemoveAllListeners();
    }
}
