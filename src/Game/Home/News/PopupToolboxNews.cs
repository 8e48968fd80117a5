using Harbinet.PopupToolbox;

namespace Harbinet.Home;

/// <summary>A news item as the popup service has it.</summary>
public sealed class PopupToolboxNews : PopupData
{
    public PopupToolboxNewsCustomData customData = new();
}

/// <summary>A dash stands for no scene, purchasable or link.</summary>
public sealed class PopupToolboxNewsCustomData
{
    public string imageId = "";
    public string? navigationScene;
    public string? purchasableId;
    public string? link;
    public int priority;
    public int autoOpenings;
    public bool startOpened;
}
