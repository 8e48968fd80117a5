namespace Zivazo;

/// <summary>A text field that hands in its text when the player is done typing: with Enter.</summary>
public sealed class SubmitInputField : InputField
{
    public SceneEvent<string> onSubmitFromUpdate => OnSubmit;
}
