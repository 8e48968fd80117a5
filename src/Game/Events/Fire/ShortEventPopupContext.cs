namespace Harbinet.Events;

public enum ShortEventPopupType
{
    Home = 0,
    ChooseTable = 1,
    PreEvent = 2,
    PostEvent = 3,
}

/// <summary>What "ShortEventsPopup" says, as keys of its texts.</summary>
public sealed class ShortEventPopupContext(string previousSceneName) : ISceneContext
{
    public string titleKey = "fireevent_popup_title";
    public string subtitleKey = "fireevent_popup_subtitle";
    public string timerKey = "fireevent_prepopup_timer";
    public string infoKey = "fireevent_popup_info";
    public string buttonKey = "fireevent_popup_button";

    /// <summary>In percent.</summary>
    public int multiplier = 1;

    public bool navigateToChooseTable = true;
    public ShortEventPopupType popupType;
    public DateTime eventEndTime;
    public bool justBoughtExtension;
    public long hoursExtension;

    public string PreviousSceneName => previousSceneName;

    /// <summary>The running event, as the player meets it on the home.</summary>
    public static ShortEventPopupContext OfFire(string previousSceneName, ShortEventData? fire) => new(previousSceneName)
    {
        multiplier = fire?.MultiplierPercentage ?? 100,
        eventEndTime = fire?.PlayInterval.To ?? default,
    };
}

/// <summary>What "ShortEventsExtensionPopup" is told.</summary>
public sealed class ShortEventExtensionPopupContext : ISceneContext
{
    /// <summary>It came by itself on the home.</summary>
    public bool fromAuthority;
}
