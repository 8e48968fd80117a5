namespace Zivazo;

/// <summary>A table was tapped.</summary>
public readonly record struct ClickTableButton(GameTable Table, string SpecialEventId);
