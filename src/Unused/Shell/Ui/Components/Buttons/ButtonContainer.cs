namespace Zivazo;

/// <summary>Marks what holds a row of buttons.</summary>
public sealed class ButtonContainer : Component;
