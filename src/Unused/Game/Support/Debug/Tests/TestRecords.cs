namespace Harbinet.Support;

/// <summary>A player who is always the same.</summary>
public sealed class DebugUser
{
    public string userId = "";
    public int experience, coins = 2500, tokens = 10;
    public string username = "Debug player";
    public int level = 6;
}

/// <summary>One field of each kind, for trying how records are written.</summary>
public sealed class TestClass
{
    public string myString = "";
    public SceneObject? go;
    public int go_id;
    public Vector3 somePosition;
    public Color color;
    public int[] myArray = [2, 43, 12];
}
