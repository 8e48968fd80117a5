using BalloonSystem;

namespace Harbinet.Events.Adventure;

/// <summary>What attempts are, told at the first mission, and what to do without any, told when they are first used up.</summary>
public sealed partial class ChristmasEvent21SceneController
{
    const string FirstTutorialKey = "adventure_balloon_tutorial_1";
    const string SecondTutorialKey = "adventure_balloon_tutorial_2";
    const string ThirdTutorialKey = "adventure_balloon_tutorial_3";
    const string FirstButtonTutorialKey = "tournament_continue";
    const string SecondButtonTutorialKey = "got_it";

    /// <summary>The popup may go while it teaches.</summary>
    protected override void OnDisable()
    {
        blockingTutorialOpen = false;
        base.OnDisable();
    }

    /// <returns>Whether a lesson has begun.</returns>
    bool CheckTutorial()
    {
        if (!IsBalloonShowable || Adventure.TutorialData is not { } told)
            return false;
        if (!told[TutorialBalloonType.AttemptsExplain])
        {
            told[TutorialBalloonType.AttemptsExplain] = true;
            StartFirstTutorial();
            return true;
        }

        if (HasAttempt || told[TutorialBalloonType.AttemptsFinished])
            return false;
        told[TutorialBalloonType.AttemptsFinished] = true;
        StartSecondTutorial();
        return true;
    }

    void StartFirstTutorial() =>
        BalloonManager.Show(new(firstTutorialBalloonTransform, FirstTutorialKey.GetLocalization(), balloonWidth: 320)
        {
            Orientation = Orientation.Right, TextSize = TextSize.Normal,
        });

    void StartSecondTutorial()
    {
        videoPopupContent.SceneObject.SetActive(true);
        (videoPopupContent.Alpha, videoPopupContent.Interactable, videoPopupPanel.LocalScale) = (0, false, Vector3.Zero);
        blockingTutorialOpen = true;
        Teach(firstTutorialTransform, SecondTutorialKey, FirstButtonTutorialKey, ContinueSecondTutorial);
    }

    void ContinueSecondTutorial() => Teach(secondTutorialTransform, ThirdTutorialKey, SecondButtonTutorialKey, EndTutorial);

    void EndTutorial()
    {
        videoPopupContent.SceneObject.SetActive(false);
        panelCanvasGroup.Interactable = true;
        blockingTutorialOpen = false;
    }

    static void Teach(Transform at, string key, string buttonKey, Action closed) =>
        BalloonManager.Show(new(at, key.GetLocalization(), sortingLayer: "Toast", sortingOrder: 5000)
        {
            // Above what they speak of, so that the buttons stay free.
            Orientation = Orientation.Up,
            Offset = new Vector2(0, 58),
            ClosureType = ClosureType.FromConfirmButton,
            ButtonLocalizationKey = buttonKey,
            CloseCallback = closed,
        });
}
