namespace Zivazo;

/// <summary>A text field that hands in its text when the player is done typing: with Enter.</summary>
public sealed class SubmitInputField : InputField
{
    public SceneEvent<string> onSubmitFromUpdate => OnSubmit;
}

/// <summary>Marks what holds a row of buttons.</summary>
public sealed class ButtonContainer : Component;

/// <summary>Marks the button that opens the settings.</summary>
public sealed class SettingsButtonController : Component;
