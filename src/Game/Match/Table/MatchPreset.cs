namespace ZivazoV2;

/// <summary>The deck of a debug deal, from the first card dealt on.</summary>
public sealed class MatchPreset
{
    public List<int> preset = [];
}
