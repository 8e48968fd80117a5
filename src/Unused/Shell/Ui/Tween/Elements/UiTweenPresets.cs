namespace Harbinet.Scripts.UIElementTween;

public enum UIEvent
{
    OnNavigateAway = 0,
    OnNavigateHere = 1,
    OnClick = 2,
    OnFocus = 3,
    OnUnfocus = 4,
    OnClose = 5,
    OnShow = 6,
}

public enum UIActionTween
{
    None = 0,
    PopUp = 1,
    PopDownToZero = 2,
    ScaleDown = 3,
    Fade = 4,
    ShakePosition = 5,
    PopUpSmall = 6,
    PopupAndGetVisible = 7,
    ScaleToOne = 8,
    Move = 9,
}

public enum TweenPresetEnum
{
    None = 0,
    NormalButton = 1,
    ButtonInitialPop = 2,
    MoveOnStart = 3,
}

/// <summary>Which effect an element plays on which event.</summary>
public sealed record UIAction(UIEvent TweenEvent, UIActionTween Tween);

public sealed record TweenPreset(TweenPresetEnum Preset, params UIAction[] UiActions);
