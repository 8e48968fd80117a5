namespace Zivazo;

/// <summary>The resolutions that popups are made for.</summary>
public sealed class PopupResolutionsConfig
{
    public ResolutionMatch defaultResolutionMatch = new(1080, 1920, 0);
    public List<ResolutionMatch> resolutionList = [];

    public ResolutionMatch DefaultResolutionMatch => defaultResolutionMatch;

    public List<ResolutionMatch> ResolutionList => resolutionList;
}
