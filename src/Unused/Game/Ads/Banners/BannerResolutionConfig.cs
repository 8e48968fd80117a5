namespace Harbinet.Ads;

/// <summary>Picks the reference resolution whose shape is nearest to the window's; of equally near ones the first.</summary>
public sealed class BannerResolutionConfig(PopupResolutionsConfig popupResolutionsConfig)
{
    public ResolutionMatch GetReferenceResolution() =>
        NearestResolution.Find(
            popupResolutionsConfig.DefaultResolutionMatch, popupResolutionsConfig.ResolutionList, static match => match.AspectRatio);
}
