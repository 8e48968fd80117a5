using System.Globalization;

namespace Zivazo;

// The two tabs below the ladder: back to the player's own step, and on to the next great chest.
public sealed partial class MonthlyPassSceneController
{
    const float HiddenBelow = -200;

    void OnScrollUpdate(Vector2 position)
    {
        if (CurrentStep is null)
            return;
        var view = scroll.RectTransform;
        var height = HeightInView(CurrentStep);
        var away = MathF.Abs(height) > view.Height / 2 ? MathF.Sign(height) : 0;
        if (away != 0)
            centerViewOnCurrentStepTransform.LocalScale = new Vector3(1, away < 0 ? -1 : 1, 1);
        if (CurrentStepVisible != (away != 0))
            Pop(centerViewOnCurrentStepButton, CurrentStepVisible = away != 0);

        var special = SpecialSteps.Find(step =>
            HeightInView(step) < -view.Height / 2 && !(step.FreeChest.IsRedeemed && step.GoldChest.IsRedeemed));
        if (special == CurrentSpecialStep)
            return;
        if (special is null || CurrentSpecialStep is null)
            Slide(specialChestButton, special is not null);
        CurrentSpecialStep = special;
        if (special is null)
            return;
        specialChestImage.Sprite = special.GoldChest.ChestSprite;
        specialChestText.Text = (special.MonthlyPassStepClientData.StepIndex + 1).ToString(CultureInfo.CurrentCulture);
        Tweens.Kill(specialChestImage.Transform);
        specialChestImage.Transform.LocalScale = Vector3.One;
        specialChestImage.Transform.TweenPunchScale(new Vector3(0.1f), 0.3, 0, 0);
    }

    void Pop(Transform button, bool isShown)
    {
        Tweens.Kill(button);
        if (!isShown)
        {
            button.TweenScale(0, 0.15).SetEase(balloonCloseCurve).OnComplete(() => button.SceneObject.SetActive(false));
            return;
        }

        button.SceneObject.SetActive(true);
        button.LocalScale = Vector3.One;
        button.TweenPunchScale(new Vector3(0.15f), 0.3, 0, 0).SetEase(balloonOpenCurve);
    }

    /// <summary>From below the window, or back there.</summary>
    void Slide(SceneObject button, bool isShown)
    {
        var rect = button.RectTransform!;
        Tweens.Kill(rect);
        if (!isShown)
        {
            rect.TweenAnchorPositionY(HiddenBelow, 0.15).SetEase(balloonCloseCurve).OnComplete(() => button.SetActive(false));
            return;
        }

        button.SetActive(true);
        rect.AnchoredPosition = new Vector2(0, HiddenBelow);
        rect.TweenAnchorPositionY(0, 0.2).SetEase(balloonOpenCurve);
    }

    /// <summary>How far above the middle of the list it stands.</summary>
    float HeightInView(MonthlyPassStep step) =>
        step.StepRect.TransformBoundsTo(scroll.RectTransform).Center.Y - scroll.RectTransform.Rect.Center.Y;
}
