using BalloonSystem;

namespace Harbinet.Home;

public readonly record struct TutorialBalloonParams(
    Transform? Transform, string? ContentKey, ClosureType ClosureType, Orientation Orientation,
    string? ButtonLocalizationKey = null, float TrianglePercentagePosition = 0.5f, Vector2 Offset = default);

/// <summary>The balloon of a step tutorial. It belongs to its screen, and stays until the tutorial takes it away.</summary>
public sealed class TutorialBalloonController : Component
{
    BalloonBody body = null!;
    TextLabel mainText = null!, buttonText = null!;
    Button continueButton = null!;
    TutorialBalloonParams shown;
    Vector3 followed;

    /// <summary>Covers the area in which the balloon has to stay.</summary>
    public static Element Build() => Area().Named("tutorial-balloon")
        .With<Canvas>(static it => (it.OverrideSorting, it.SortingLayerName) = (true, TutorialController.LiftLayer))
        .With<GraphicRaycaster>().With<TutorialBalloonController>(static it => BalloonBody.Build(
                Text("", 36, wrap: true).Layout(600)
                    .Out<TextLabel>(label => (it.mainText, label.AutoSize, label.Overflow) = (label, false, TextOverflow.Overflow)),
                SunButton("", size: 36).Named("continue").Layout(300, 92).Out<Button>(button => it.continueButton = button)
                    .Out<TextLabel>(label => it.buttonText = label))
            .Out<BalloonBody>(body => it.body = body)(it.Transform));

    public void Show(TutorialBalloonParams balloon, SceneEvent? buttonEvent)
    {
        ResetData();
        if (!balloon.Transform.IsPresent() || string.IsNullOrEmpty(balloon.ContentKey))
            return;
        (shown, mainText.Text, buttonText.Text) =
            (balloon, balloon.ContentKey.GetLocalization(), balloon.ButtonLocalizationKey?.GetLocalization() ?? "");
        continueButton.SceneObject.SetActive(balloon.ClosureType.HasFlag(ClosureType.FromConfirmButton)
            && !string.IsNullOrEmpty(balloon.ButtonLocalizationKey));
        continueButton.OnClick.RemoveAllListeners();
        continueButton.OnClick.AddListener(() => buttonEvent?.Invoke());
        body.Open(balloon.Orientation, balloon.TrianglePercentagePosition);
        Place();
        DoOpenAnimation();
    }

    public void CloseBalloon() => ResetData();

    public void DoOpenAnimation() => body.Enter();

    public void DoCloseAnimation() => body.Exit(ResetData);

    public void ResetData()
    {
        body.Stop();
        body.SceneObject.SetActive(false);
        shown = default;
    }

    protected override void OnLateUpdate()
    {
        if (shown.Transform.IsPresent() && shown.Transform.Position != followed)
            Place();
    }

    void Place()
    {
        body.Transform.Position = followed = shown.Transform!.Position;
        body.RectTransform.AnchoredPosition += shown.Offset;
        body.StayInside(RectTransform);
    }
}
