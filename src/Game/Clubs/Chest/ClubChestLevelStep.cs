using System.Globalization;

namespace Harbinet.Club;

/// <summary>One level on the chest's bar.</summary>
public sealed class ClubChestLevelStep : Component
{
    public TextLabel scoreText = null!, levelText = null!;
    public Sprite reachedSprite = Sprites.Get("ui/step-done"), normalSprite = Sprites.Get("ui/step-later"),
        nextSprite = Sprites.Get("ui/step-current");
    public Image stepImage = null!;
    public int score;

    bool isReached;

    public static Element Build(float size) => Point().With<ClubChestLevelStep>(step => step.Transform.Build(
        Picture("ui/step-later").Size(size, size).At(new Vector2(0.5f)).Out<Image>(image => step.stepImage = image)
            .Containing(WhiteText("", 26).Fill(4, 4, 4, 6).Out<TextLabel>(label => step.levelText = label)),
        Text("", 24, Theme.Mist).Size(96, 32).At(new Vector2(0.5f), 0, -size * 0.5f - 18).Out<TextLabel>(label => step.scoreText = label)));

    public void Fill(int score, int levelIndex)
    {
        this.score = score;
        scoreText.Text = CoreEngineFormatter.FormatNumber(score);
        levelText.Text = (levelIndex + 1).ToString(CultureInfo.InvariantCulture);
        CheckReached(0, isNext: levelIndex == 0);
    }

    /// <param name="isNext">All before it are reached.</param>
    public void CheckReached(int scoreReached, bool isNext)
    {
        var wasReached = isReached;
        isReached = scoreReached >= score;
        stepImage.Sprite = isReached ? reachedSprite : isNext ? nextSprite : normalSprite;
        levelText.SceneObject.SetActive(!isReached);
        levelText.Color = isNext ? Theme.OnSun : Color.White;
        scoreText.Color = !isReached && isNext ? Theme.Sun : Theme.Mist;
        if (isReached && !wasReached && scoreReached > 0)
            stepImage.Transform.TweenPunchScale(new Vector3(0.15f, 0.15f, 0), 0.2, vibrations: 0, elasticity: 0);
    }
}
