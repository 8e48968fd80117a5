namespace Harbinet.Ui.Gallery;

/// <summary>The galleries that show what lies here. The game doesn't know them.</summary>
public static class UnusedScenes
{
    public static void Register() => SceneBuilders.Register(typeof(UnusedScenes).Assembly);
}
