namespace Harbinet.Support;

/// <summary>A group of questions and answers of the help desk.</summary>
public sealed class FaqSection;
