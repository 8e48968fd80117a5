using Harbinet.PopupToolbox;

namespace Harbinet.Support;

/// <summary>A notice for whoever wants to write to the help desk. Its texts may be keys.</summary>
public sealed class HelpDeskPopupData : PopupData
{
    public HelpDeskPopupCustomData customData = new();

    public HelpDeskPopupData()
    {
    }

    public HelpDeskPopupData(HelpDeskPopupCustomData customData) => this.customData = customData;

    public HelpDeskPopupCustomData CustomData => customData;
}

public sealed class HelpDeskPopupCustomData
{
    /// <summary>The player doesn't get as far as the conversation.</summary>
    public bool blockUser;

    /// <summary>The popup's name stands for it when it is empty.</summary>
    public string bundleSceneName = "";

    /// <summary>Above the time that is left.</summary>
    public string timerLabelKey = "";

    /// <summary>Shows how long the notice holds.</summary>
    public bool useTimer;

    public HelpDeskPopupCustomData()
    {
    }

    public HelpDeskPopupCustomData(bool useTimer, string timerLabelKey) => (this.useTimer, this.timerLabelKey) = (useTimer, timerLabelKey);

    public bool BlockUser => blockUser;

    public string BundleSceneName => bundleSceneName;

    public bool UseTimer => useTimer;

    public string TimerLabelKey => timerLabelKey;
}

/// <param name="isBanPopup">The player may not write at all.</param>
public sealed class TooManyMessagesSceneContext(HelpDeskPopupData popupData, bool isBanPopup) : ISceneContext
{
    public HelpDeskPopupData PopupData => popupData;

    public bool IsBanPopup => isBanPopup;
}
