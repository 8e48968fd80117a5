namespace Harbinet.Account;

/// <summary>
/// A dialog above everything, the loading screen included. It stays while screens come and go below it, and the start waits for it.
/// </summary>
static class FrontDialog
{
    /// <summary>As long as a popup takes to go.</summary>
    const double ExitSeconds = 1;

    /// <param name="content">Gets what closes the dialog.</param>
    /// <param name="canDismiss">Escape and a click beside it close it, too.</param>
    /// <returns>What closes it.</returns>
    public static Action Open(string name, Func<PopupShape> shape, Func<Action, Element> content, bool canDismiss)
    {
        var layer = SharedParts.Layer(name, SharedParts.ClipOrder, Kit.Area());
        var reading = ServiceLocator.ReadingTime.Begin();
        Popup popup = null!;
        popup = Popup.Open(layer.Transform, name, shape, content(Close), canDismiss ? Close : null);
        return Close;

        void Close()
        {
            if (!popup.IsOpen)
                return;
            popup.Close();
            reading.Dispose();
            Tweens.Call(ExitSeconds, () => EngineObject.Destroy(layer));
        }
    }
}
