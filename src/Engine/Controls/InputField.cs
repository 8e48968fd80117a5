namespace Harbinet.Engine;

/// <summary>A line or a block of text that the player writes.</summary>
public class InputField : Selectable
{
    string text = "";

    public InputField() => IsTabStop = true;

    public SceneEvent<string> OnValueChanged { get; set; } = new();

    /// <summary>Enter was pressed.</summary>
    public SceneEvent<string> OnSubmit { get; set; } = new();

    /// <summary>The field has lost the keyboard.</summary>
    public SceneEvent<string> OnEndEdit { get; set; } = new();

    public string Text { get => text; set => text = value ?? ""; }

    /// <summary>0 for any length.</summary>
    public int CharacterLimit { get; set; }

    /// <summary>Shows the text.</summary>
    public TextLabel? TextLabel { get; set; }

    /// <summary>Shown while there is no text.</summary>
    public Graphic? Placeholder { get; set; }

    public bool IsFocused => EventSystem.Selected == SceneObject;

    public void SetTextWithoutNotify(string value) => text = value;
}
