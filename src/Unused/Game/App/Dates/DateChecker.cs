namespace Harbinet.App;

/// <summary>Tells at its start whether today lies between two midnights, for seasonal decoration.</summary>
public sealed class DateChecker : Component
{
    public string themeName = "";
    public bool getDateFromConfig = true;
    public int dayTo, monthTo, yearTo;
    public int dayFrom, monthFrom, yearFrom;
    public SceneEvent betweenDateAction = new();
    public SceneEvent notBetweenDateAction = new();
    public bool debug;

    protected override void OnStart()
    {
        var from = new DateTime(yearFrom, monthFrom, dayFrom);
        var to = new DateTime(yearTo, monthTo, dayTo);
        var now = ServiceLocator.NowProvider.UtcNow;
        (from < now && now < to ? betweenDateAction : notBetweenDateAction).Invoke();
    }
}
