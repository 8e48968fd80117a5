namespace Harbinet.Events;

/// <summary>Which older start popup a kind of event has, and where it is noted that the player has seen it.</summary>
public sealed record SpecialEventInfoConfig(ZivazoEventType eventType, string eventPPKey, string infoPopup);

/// <param name="NextButtonCallback">What the button does.</param>
public sealed record SpecialEventInfoContext(Action NextButtonCallback, string ppKey, string ppValue) : ISceneContext;

/// <summary>The older start popup, whose texts and pictures belong to one event. Only the gallery shows it.</summary>
public sealed class SpecialEventInfoSceneController : PopupSceneController
{
    public Button nextButton = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not SpecialEventInfoContext told)
            return;
        nextButton.OnClick.AddListener(told.NextButtonCallback);
        Preferences.SetString(told.ppKey, told.ppValue);
    }
}
