using System.Collections;

namespace Harbinet.NewHome;

/// <summary>
/// The bar above the screens, as these see it: each sets its mode, and it stays while they change. The static operations do
/// nothing while there is no bar.
/// </summary>
public abstract class InfoBar : GenericHideableCanvasSingleton<InfoBar>
{
    /// <summary>The numbers are the stored values.</summary>
    public enum InfoBarVisibility
    {
        CompleteShow = 0,
        CompleteHide = 1,
        OnlyCurrency = 2,
        CompleteShowShifted = 3,
        CompleteShowWithBackButton = 4,
        OnlyBackButton = 5,
        OnlyCurrencyNotShifted = 6,
    }

    protected InfoBarVisibility currentVisibility;

    /// <summary>Puts an end to <see cref="SetVisibilityWithDuration"/>.</summary>
    Routine? userInfoBarCO;

    public static InfoBarVisibility CurrentVisibility => Instance?.currentVisibility ?? InfoBarVisibility.CompleteHide;

    /// <summary>Whether the portrait and the counters lead anywhere.</summary>
    public abstract bool enableNavigation { get; set; }

    /// <summary>Upright, the name of the screen stands beside the back button and needs the place of the last counter.</summary>
    public abstract bool HasNameBeside { get; set; }

    public static void SetVisibility(InfoBarVisibility mode)
    {
        if (Instance is not { } bar)
            return;
        // A screen that wants the very mode that was asked for a while must not lose it when that while is over.
        bar.StopRoutine(bar.userInfoBarCO);
        if (mode != bar.currentVisibility)
            bar.SetVisibilityInternal(mode);
    }

    /// <summary>Takes a mode for some seconds, unless another is set meanwhile.</summary>
    public static void SetVisibilityWithDuration(
        InfoBarVisibility mode, float duration, InfoBarVisibility finalMode = InfoBarVisibility.CompleteHide)
    {
        if (Instance is not { } bar)
            return;
        bar.StopRoutine(bar.userInfoBarCO);
        bar.SetVisibilityInternal(mode);
        bar.userInfoBarCO = bar.StartRoutine(Later());

        IEnumerator Later()
        {
            yield return new WaitForSeconds(duration);
            SetVisibility(finalMode);
        }
    }

    protected abstract void SetVisibilityInternal(InfoBarVisibility mode);
}
