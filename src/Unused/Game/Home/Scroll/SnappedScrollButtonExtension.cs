namespace Zivazo;

/// <summary>
/// Shrinks a table button the further it is from the middle of the camera's view, and lets it be pressed again once the
/// chooser has settled. The chooser's canvas is shown by a camera that looks at x = 0.
/// </summary>
public sealed class SnappedScrollButtonExtension : Component
{
    const float Shrinking = 4.5f;

    /// <summary>A shorter way from the world's origin has no direction.</summary>
    const float Nowhere = 0.00001f;

    public Button? _button;

    ChooseTableButtonController? _chooseTableButton;
    ChooseTableScrollRect? _scrollRect;

    ChooseTableButtonController? ChooseTableButton =>
        _chooseTableButton.OrNull() ?? (_chooseTableButton = GetComponent<ChooseTableButtonController>());

    ChooseTableScrollRect? ScrollRect => _scrollRect.OrNull() ?? (_scrollRect = GetComponentInParent<ChooseTableScrollRect>());

    public void OnScrollSnapEnd(GameTable? table)
    {
        if ((_button.OrNull() ?? ChooseTableButton?.tableButton) is { } button)
            button.Interactable = true;
    }

    protected override void OnStart() => ScrollRect?.snapCompleted.AddListener(OnScrollSnapEnd);

    protected override void OnDestroy() => _scrollRect.OrNull()?.snapCompleted.RemoveListener(OnScrollSnapEnd);

    protected override void OnUpdate()
    {
        var place = Transform.Position;
        var length = place.Length();
        var aside = length > Nowhere ? MathF.Abs(place.X / length) : 0;
        Transform.LocalScale = new Vector3(1 - MathF.Min(aside * Shrinking, 1));
    }
}
