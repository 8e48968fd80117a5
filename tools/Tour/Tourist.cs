using com.Harbinet.Layout;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tools.Touring;

/// <summary>The words in which a leg is written. Each waits as a player would, until what it needs is there.</summary>
public sealed class Tourist(GameRig rig, Action<string> stopAt)
{
    const double Frame = 0.1, Patience = 20;

    /// <summary>Otherwise some things cost tokens instead, and the others aren't there.</summary>
    public bool TakesMoney => rig.Server.Settings.allowTestPurchases;

    /// <summary>A stop of the tour: the screen is checked, and its picture taken.</summary>
    /// <param name="after">Seconds for things to come to rest.</param>
    public Tourist See(string sight, double after = 1.5)
    {
        // Nothing shall be lit up by the pointer.
        PointerInput.Move(0, 0);
        Wait(after);
        stopAt(sight);
        return this;
    }

    /// <summary>Clicks the objects of these names, one after the other. A list is scrolled as far as that needs.</summary>
    public Tourist Tap(params string[] names)
    {
        foreach (var name in names)
        {
            // Once to see it arrive, and once more when it stands still.
            Reachable(name);
            Wait(0.6);
            rig.Click(Reachable(name));
        }

        return this;
    }

    /// <summary>Buys what costs money, or tokens on a server that takes none, which the player then gets.</summary>
    public Tourist Pay(string button)
    {
        if (TakesMoney)
            return Tap(button, "confirm");
        rig.OnServer(static player => player.Wallet.Add("tokens", 200, "test"));
        Wait(1).Tap(button).Wait(1);
        return rig.Shows("confirm") ? Tap("confirm") : this;
    }

    /// <summary>Keeps the button pressed that long.</summary>
    public Tourist Hold(string name, double seconds)
    {
        Wait(0.6);
        rig.Hold(Reachable(name), seconds);
        return this;
    }

    /// <summary>Waits until that panel or popup is in front.</summary>
    public Tourist Reach(string scene) => Until(() => rig.Scene == scene && ServiceLocator.NavigationSystem.IsUserNavigationOpen, scene);

    /// <summary>Waits until an object of that name shows.</summary>
    public Tourist Spot(string name) => Until(() => rig.Shows(name), name);

    public Tourist Back()
    {
        rig.Back();
        return Wait(0.6);
    }

    public Tourist Wait(double seconds)
    {
        rig.Run(seconds, Frame);
        return this;
    }

    /// <summary>For a screen to which no button leads yet.</summary>
    public Tourist Open(string scene, ISceneContext? context = null)
    {
        rig.Open(scene, context);
        return Reach(scene);
    }

    /// <param name="position">From 0, its start, to 1, its end.</param>
    public Tourist Scroll(string list, float position)
    {
        ScrollTo(rig.Find(list).GetComponentInChildren<ScrollRect>()!, position);
        return this;
    }

    /// <summary>Taps through a chest to its summary.</summary>
    public Tourist EmptyTheChest() =>
        Reach("ChestV3Panel").Until(() => rig.Shows("Continue"), "Continue", () => rig.Click("Tap to continue"));

    /// <summary>From a match's result. A doubled win may be offered on the way.</summary>
    public Tourist ReturnToTables(string button) => Tap(button).Until(
        () => rig.Scene == "ChooseTableBundlePanel" && ServiceLocator.NavigationSystem.IsUserNavigationOpen, "ChooseTableBundlePanel", () =>
        {
            if (rig.Scene == "DoubleWinRequestPopup" && rig.Shows("refuse") && ServiceLocator.NavigationSystem.IsUserNavigationOpen)
                rig.Click("refuse");
        });

    /// <summary>From the home through the chooser, whose cards come forward one by one, to that table's card.</summary>
    public Tourist FindTable(string shortCode)
    {
        if (rig.Scene == "HomePanel")
            Tap("play");
        Spot(shortCode).Wait(1);
        var carousel = SceneManager.ActiveScene.FindComponent<SnappedScroll>()!;
        int Way() => Math.Sign(rig.Find(shortCode).Transform.Position.X - carousel.LastCenteredObject!.Transform.Position.X);
        return Until(() => carousel.LastCenteredObject!.Name == shortCode, shortCode, () =>
        {
            rig.Drag(carousel.LastCenteredObject!.Name, new(-Way() * 0.4f * Math.Min(Screen.Width, Screen.Height), 0), seconds: 0.4);
            Wait(0.8);
        });
    }

    Tourist Until(Func<bool> done, string what, Action? meanwhile = null)
    {
        for (var end = Time.RealtimeSinceStartup + Patience; !done(); rig.Step(Frame))
        {
            if (Time.RealtimeSinceStartup > end)
                throw new TimeoutException($"'{what}' didn't come within reach on '{rig.Scene}'.");
            meanwhile?.Invoke();
        }

        return this;
    }

    /// <summary>Screens that lie behind others have buttons of the same names.</summary>
    SceneObject Reachable(string name)
    {
        IEnumerable<SceneObject> Named() => rig.Active<Transform>().Where(it => it.Name == name).Select(static it => it.SceneObject);
        SceneObject? target = null;
        var tries = 0;
        Until(() => (target = Named().LastOrDefault(rig.CanClick)) is not null, name, () =>
        {
            if (++tries > 10 && Named().LastOrDefault()?.GetComponentInParent<ScrollRect>() is { Vertical: true } list)
                ScrollTo(list, tries % 11 / 10f);
        });
        return target!;
    }

    static void ScrollTo(ScrollRect list, float position)
    {
        if (list.Vertical)
            list.VerticalNormalizedPosition = 1 - position;
        else
            list.HorizontalNormalizedPosition = position;
    }
}
