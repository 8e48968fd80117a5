namespace Zivazo;

/// <summary>A bar and a line of text over the whole window, while scenes load behind them.</summary>
public sealed class LoadingScreen : Component
{
    public const string DefaultLoadingTextLocalizationKey = "loading_dots";

    public BarFillerV2 progressSlider = null!;
    public TextLabel loadingText = null!;

    /// <summary>What is shown and hidden.</summary>
    public SceneObject canvas = null!;

    SceneLoad? currentOperation;
    int operationIndex;
    int totalOperations = 1;

    public void ShowLoadingScreen() => canvas.SetActive(true);

    public void HideLoadingScreen() => canvas.SetActive(false);

    /// <summary>
    /// In sight exactly while something loads: the bar stands at that step of the total and follows the load towards the next.
    /// </summary>
    public void SetLoadingProgress(SceneLoad? loading, int index, int total)
    {
        if (total <= 0)
            throw new ArgumentOutOfRangeException(nameof(total), "must be greater than 0");
        if (index < 0 || index > total)
            throw new ArgumentOutOfRangeException(nameof(index), $"must be between 0 and {total}");
        (currentOperation, operationIndex, totalOperations) = (loading, index, total);
        Enabled = loading is not null;
        canvas.SetActive(Enabled);
        ShowProgress();
    }

    public void SetLoadingText(string? text) =>
        loadingText.Text = string.IsNullOrEmpty(text) ? DefaultLoadingTextLocalizationKey.GetLocalization() : text;

    protected override void OnUpdate()
    {
        if (currentOperation is not null)
            ShowProgress();
    }

    void ShowProgress() => progressSlider.UpdateGraphic((operationIndex + (currentOperation?.Progress ?? 0)) / totalOperations, 1);
}
