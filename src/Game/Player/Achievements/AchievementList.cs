namespace Harbinet.Players;

/// <summary>The row of one achievement.</summary>
public sealed class AchievementHandler : Component
{
    public PhraseLocalizedTextArgs titleText = null!, descriptionText = null!;
    public TextLabel percentage = null!;
    public BarFillerV2 progress = null!;
    public Image achImage = null!;
    public SceneObject cockade = null!;

    public void InitAchievement(ZivazoAchievement achievement)
    {
        if (achievement.Multiplier.Length > 0)
        {
            var goal = achievement.IntMultiplier > 0 ? CoreEngineFormatter.FormatNumber(achievement.IntMultiplier) : achievement.Multiplier;
            titleText.SetArg(goal, 0);
            descriptionText.SetArg(goal, 0);
        }

        (titleText.PhraseName, descriptionText.PhraseName) = (achievement.NameKey, achievement.DescriptionKey);
        progress.UpdateGraphic(achievement.Progress, 1);
        percentage.Text = achievement.isCompleted ? "" : "percent".GetLocalization(MathF.Round(achievement.Progress * 100));
        cockade.SetActive(achievement.isCompleted);
        achImage.Sprite = AchievementsGraphicConfig.GetAchievementSprite(achievement.ID);
    }
}

public static class AchievementsGraphicConfig
{
    /// <summary>The icon that is named like the id up to its dot, or the default one.</summary>
    public static Sprite GetAchievementSprite(string id) =>
        Sprites.Find($"achievements/{id.Split('.')[0]}") ?? Sprites.Get("achievements/default");
}

public sealed class AchievementsVerticalScrollView : AdaptiveScrollView<ZivazoAchievement>
{
    public override void SetItem(Transform view, ZivazoAchievement item) =>
        (view.GetComponent<AchievementHandler>() ?? throw new ArgumentException($"'{view.Name}' can't show an achievement.", nameof(view)))
            .InitAchievement(item);
}

public sealed class AchievementsVerticalScrollController : Component
{
    public string completedKey = "completed_achievs";
    public AchievementsVerticalScrollView scrollview = null!;
    public TextLabel completedAchievementsText = null!;

    public void FillAchievements(List<ZivazoAchievement> newData)
    {
        scrollview.data = [.. newData];
        scrollview.ResetElements(resetPosition: true);
        SetCompletedAchievements(newData.Count(static achievement => achievement.isCompleted), newData.Count);
    }

    public void SetCompletedAchievements(int completed, int total) =>
        completedAchievementsText.Text = $"{completedKey.GetLocalization()} {completed}/{total}";
}
