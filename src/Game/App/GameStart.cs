namespace Harbinet.App;

/// <summary>The first thing that runs once the window stands.</summary>
public static class GameStart
{
    public static void Run()
    {
    }
}
