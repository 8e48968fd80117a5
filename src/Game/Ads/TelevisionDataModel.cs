namespace Harbinet.Ads;

/// <summary>The ladder of rewarded videos.</summary>
public sealed class TelevisionDataModel
{
    /// <summary>Its steps are read anew from the store.</summary>
    public void ClearCache() { }
}
