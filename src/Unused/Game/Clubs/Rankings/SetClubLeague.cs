using Harbinet.Sorvel.Clubs;

namespace Harbinet.App;

/// <summary>For developers: puts the player's club into another league.</summary>
public sealed class SetClubLeague : Component
{
    public static readonly Vector2 Size = new(972, 440);

    static readonly string[] Leagues = ["I", "II", "III", "IV", "V"];

    public int league = Math.Clamp(ServiceLocator.ClubManager.clubData?.logo?.league ?? 0, 0, Leagues.Length - 1);

    public static Element Build(Action close) => Area().With<SetClubLeague>(tool => tool.Transform.Build(
        PopupPanel("Club league", close, false,
            Choice(tool.league, chosen => tool.league = chosen, Leagues).Top(92, 112, 56),
            SunButton("Set the league", tool.SetLeague).Named("set").Bottom(126, 52, 56))));

    public void SetLeague() => SetLeagueAsync().Forget();

    public async Task SetLeagueAsync()
    {
        if (ServiceLocator.ClubManager.clubData is { } club)
            await Services.Get<ISorvelClientV2>()
                .Call("Debug_SetClubLeague", Foundation.RecordJson.Write(new SetClubLeagueRequest([club.id], league)));
    }
}
