namespace Harbinet.Home;

/// <summary>
/// A feature's part of the home. Every class that implements this is found by itself, so a feature that isn't built is absent
/// and the layouts close the gap.
/// </summary>
public interface IHomeFeature
{
    void AddTo(HomeParts home);
}

public enum HomeSide
{
    Left,
    Right,
}

/// <summary>The screens on whose entry a check runs. A match ends in the chooser, so what follows a match belongs to both.</summary>
[Flags]
public enum CheckPlace
{
    Home = 1,
    Chooser = 2,
    Both = Home | Chooser,
}

/// <param name="AddButton">Puts the feature's <see cref="MenuButton"/> on the built object.</param>
/// <param name="Feature">The switch without which there is no such button; empty for one that always stands there.</param>
public sealed record MenuEntry(int Order, string Sign, string TextKey, Func<SceneObject, MenuButton> AddButton, string Feature = "");

/// <summary>What the features have added to the home. Lower orders come first; see <see cref="HomeLook"/> for the elements.</summary>
public sealed class HomeParts
{
    static readonly Type[] Features =
        [.. typeof(HomeParts).Assembly.GetTypes().Where(static type => type.IsClass && type.IsAssignableTo(typeof(IHomeFeature)))
            .OrderBy(static type => type.Name)];

    readonly List<(int Order, Element Tile)> tiles = [];
    readonly List<(HomeSide Side, int Order, Element Button)> sideButtons = [];
    readonly List<MenuEntry> menu = [];
    readonly List<(CheckPlace Place, Action<SceneObject> Add)> checks = [];
    readonly List<Action<SceneObject>> sections = [];
    readonly List<Action<SceneObject>> residents = [];

    public IEnumerable<Element> Tiles => tiles.OrderBy(static entry => entry.Order).Select(static entry => entry.Tile);

    public IReadOnlyList<MenuEntry> Menu => [.. menu.OrderBy(static entry => entry.Order)];

    public static HomeParts Gather()
    {
        var parts = new HomeParts();
        foreach (var feature in Features)
            ((IHomeFeature)Activator.CreateInstance(feature, nonPublic: true)!).AddTo(parts);
        return parts;
    }

    /// <summary>A tile after the play tile: events 10, club 20, race 30.</summary>
    public void AddTile(int order, Element tile) => tiles.Add((order, tile));

    public void AddSideButton(HomeSide side, int order, Element button) => sideButtons.Add((side, order, button));

    /// <summary>Store 10, leaderboards 20, home 30, championship 40, Dize Ziruzu 50.</summary>
    /// <param name="sign">A white glyph.</param>
    /// <param name="feature">The switch that shows and hides it.</param>
    public void AddMenuButton<T>(int order, string sign, string textKey, Action<T>? setUp = null, string feature = "")
        where T : MenuButton, new() =>
        menu.Add(new MenuEntry(order, sign, textKey, holder => holder.AddComponent(setUp ?? (static _ => { })), feature));

    /// <summary>
    /// A check for a popup that may be due. It gets an object of its own, on which its set-up may put further components.
    /// </summary>
    public void AddCheck<T>(CheckPlace place, Action<T>? setUp = null) where T : Component, new() =>
        checks.Add((place, runner => new SceneObject(typeof(T).Name, runner.Transform).AddComponent(setUp ?? (static _ => { }))));

    /// <summary>A section of the fun scene.</summary>
    public void AddFunSection<T>(Action<T>? setUp = null) where T : Component, new() =>
        sections.Add(holder => holder.AddComponent(setUp ?? (static _ => { })));

    /// <summary>
    /// A component without a face on the root of "HomePanel", such as a special event. It rests while the home is hidden.
    /// </summary>
    public void AddResident<T>(Action<T>? setUp = null) where T : Component, new() =>
        residents.Add(root => root.AddComponent(setUp ?? (static _ => { })));

    public IEnumerable<Element> SideButtons(HomeSide side) =>
        sideButtons.Where(entry => entry.Side == side).OrderBy(static entry => entry.Order).Select(static entry => entry.Button);

    public void BuildChecks(CheckPlace place, SceneObject runner)
    {
        foreach (var check in checks.Where(check => check.Place.HasFlag(place)))
            check.Add(runner);
    }

    public void BuildFunSections(SceneObject holder) => sections.ForEach(add => add(holder));

    public void BuildResidents(SceneObject root) => residents.ForEach(add => add(root));
}
