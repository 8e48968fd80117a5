namespace Zivazo;

/// <summary>A phrase on any label.</summary>
public sealed class PhraseLocalizedText : PhraseLocalizedLabel<IText>;
