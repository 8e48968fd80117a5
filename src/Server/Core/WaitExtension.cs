namespace Harbinet.Server;

static class WaitExtension
{
    /// <summary>The end of a wait. One that would last longer than a whole one was begun while the clock ran ahead, and is over.</summary>
    public static DateTime JudgedAnew(this DateTime end, DateTime now, TimeSpan whole) => end > now + whole ? now : end;
}
