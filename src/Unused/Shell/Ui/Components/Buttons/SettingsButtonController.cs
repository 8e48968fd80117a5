namespace Zivazo;

/// <summary>Marks the button that opens the settings.</summary>
public sealed class SettingsButtonController : Component;
