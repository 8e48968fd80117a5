/*
 * Draws a panel for trying the list out by hand: it shows the page count, the page places and the
 * content's position, and its buttons lock, snap and turn pages. EnableDebug hooks DrawDebug to
 * the shared drawing event and DisableDebug unhooks it, with debugMode recording which of the two
 * came last.
 */
using System.Globalization;

namespace com.Harbinet.Layout;

/// <summary>What developers see and press to try a list out.</summary>
public partial class SnappedScroll
{
    const float NumberWidth = 50;

    bool debugMode;
    int testSnap;

    public void EnableDebug()
    {
        // A second subscription would draw the panel twice, and one DisableDebug would take away
        // only one of them.
        if (debugMode)
            return;
        debugMode = true;
        DeveloperPanel.Drawing += DrawDebug;
    }

    public void DisableDebug()
    {
        if (!debugMode)
            return;
        debugMode = false;
        DeveloperPanel.Drawing -= DrawDebug;
    }

    void DrawDebug()
    {
        var width = Screen.Width;
        if (autoLayoutItems)
            DeveloperPanel.Box($"Visible Items: {mItemsVisibleAtOnce}/{CollectPages().Count}", width);
        // Pages count from 0, so a list of five runs from 0/4 to 4/4; without pages the last
        // number is -1.
        DeveloperPanel.Box($"Current Page: {CurrentPage()}/{pages - 1}", width);
        DeveloperPanel.Box($"[{string.Join(',', pageAnchorPositions.Select(place => MathF.Round(place[(int)direction])))}]", width);
        DeveloperPanel.Box($"Current Position: {listContainerRectTransform?.AnchoredPosition[(int)direction]}", width);
        if (DeveloperPanel.Button($"Lock {(Locked ? "ON" : "OFF")}", width))
            if (Locked)
                Unlock(this);
            else
                Lock(this);

        using (DeveloperPanel.Row())
        {
            // Text that isn't a whole number, such as an empty field, leaves the last valid number
            // in place.
            if (int.TryParse(DeveloperPanel.TextField(testSnap.ToString(CultureInfo.InvariantCulture), NumberWidth),
                CultureInfo.InvariantCulture, out var typed))
                testSnap = typed;
            var half = (width - NumberWidth) / 2;
            if (DeveloperPanel.Button("Snap", half))
                Snap(testSnap, instant: false);
            if (DeveloperPanel.Button("Snap Instant", half))
                Snap(testSnap, instant: true);
        }

        using (DeveloperPanel.Row())
        {
            if (DeveloperPanel.Button("<<", width / 2f))
                PreviousScreen(instant: true);
            if (DeveloperPanel.Button(">>", width / 2f))
                NextScreen(instant: true);
        }
    }
}
