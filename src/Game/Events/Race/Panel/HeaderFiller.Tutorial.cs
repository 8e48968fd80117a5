using System.Collections;
using BalloonSystem;

namespace Harbinet.Events;

// Shows once that the horse eats more than the day's ingredient.
public sealed partial class HeaderFiller
{
    const double BackgroundFade = 0.2;
    const float HandLoop = 1.1f;

    public RectTransform tutorialBalloonPlace = null!;
    public ObjectEnhancer enhancer = null!;
    public CanvasGroup tutorialBackground = null!;
    public SceneObject tutorialHand = null!;

    /// <summary>So often the hand taps before the tutorial ends by itself.</summary>
    public int ftueLoopAmount = 6;

    bool isInTutorial;
    int loops;

    static string TutorialText =>
        (Race.IsIngredientEventActive ? "horse_race_special_ingredient_ftue" : "horse_race_any_ingredients_ftue").GetLocalization();

    /// <summary>The same hint once more, for whoever presses the horse; any input closes it.</summary>
    public void ShowHorseBallon()
    {
        if (State == RaceState.InProgress && data is { AllowedIngredients.Length: > 1 })
            ShowHorseBallon(TutorialText, ClosureType.FromAnyInput | ClosureType.Automatic);
    }

    public void IncreaseLoopCount()
    {
        if (++loops >= ftueLoopAmount)
            EndTutorial();
    }

    public void EndTutorial()
    {
        if (!isInTutorial)
            return;
        BalloonManager.Hide();
        enhancer.Unenhance();
        tutorialHand.SetActive(false);
        tutorialBackground.TweenFade(0, BackgroundFade).OnComplete(() => tutorialBackground.SceneObject.SetActive(false));
        ServiceLocator.HorseRaceGoalsDataGetter.SetAnyIngredientsTutorialDone();
        isInTutorial = false;
        UpdateQuantity(isTutorial: false);
    }

    void StartTutorial()
    {
        if (isInTutorial)
            return;
        (isInTutorial, loops) = (true, 0);
        tutorialBackground.SceneObject.SetActive(true);
        tutorialBackground.Alpha = 0;
        tutorialBackground.TweenFade(1, BackgroundFade).SetEase(Ease.OutQuad);
        tutorialHand.SetActive(true);
        var layer = SortingLayer.IndexOf(SharedParts.TopLayer);
        enhancer.Enhance(tutorialBackground.SceneObject, 0, layer);
        enhancer.Enhance(horseSocket.SceneObject, 1, layer);
        enhancer.Enhance(tutorialHand, 1, layer);
        enhancer.Enhance(ingredientButton.SceneObject, 1, layer);
        ShowHorseBallon(TutorialText, ClosureType.FromCode);
        StartRoutine(CountLoops());
    }

    IEnumerator CountLoops()
    {
        while (isInTutorial)
        {
            yield return new WaitForSeconds(HandLoop);
            if (isInTutorial)
                IncreaseLoopCount();
        }
    }

    void ShowHorseBallon(string text, ClosureType closing)
    {
        BalloonOut();
        BalloonManager.Show(
            new(tutorialBalloonPlace, text, balloonWidth: 650, trianglePercentagePosition: 0.3f, sortingLayer: SharedParts.TopLayer)
            {
                ClosureType = closing, TextSize = TextSize.Normal, Orientation = Orientation.Up,
                ShowDuration = 4, Offset = new Vector2(65, 60), CloseCallback = BalloonIn,
            });
    }
}
