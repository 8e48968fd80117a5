using Harbinet.Players;

namespace Zivazo;

/// <summary>The two teams of a match that was just found, the player's own on the left.</summary>
static class FoundPlayers
{
    public static Element Build(IReadOnlyList<PlayerInfo> matchOrder)
    {
        if (matchOrder.Count != 4)
            return Area();
        var me = Math.Max(0, matchOrder.ToList().FindIndex(player => player.id == ServiceLocator.UserId));
        return Area(
            WideRow(Theme.GroupGap, Team(true, Seat(0), Seat(2)), Team(false, Seat(1), Seat(3))),
            Picture("ui/score-medal").Size(88, 88).Containing(Text("VS", 30, weight: FontWeight.ExtraBold)));

        PlayerInfo Seat(int fromMine) => matchOrder[(me + fromMine) % 4];
    }

    static Element Team(bool isOurs, PlayerInfo first, PlayerInfo second) => TeamPanel(isOurs,
        WhiteText((isOurs ? "us" : "them").GetLocalization(), Theme.BodyText).Top(40, 16),
        Player(first, isOurs).At(new Vector2(0.27f, 1), 0, -136),
        Player(second, isOurs).At(new Vector2(0.73f, 1), 0, -136));

    static Element Player(PlayerInfo player, bool isOurs) => Portrait("default", ring: isOurs ? "ring-gold" : "ring-cream", size: 124)
        .Do(built => Show(player, built.Find("Picture")!.GetComponent<Image>()!))
        .Containing(Area(
            player.IsComputer ? PlayerParts.ComputerSign(46).At(Vector2.Zero, 8, 18) : Area(),
            Text(RuzuraDeze.FormatUserName(player.name), Theme.LabelText, Color.White, wrap: true).Verbatim()
                .Size(150, 66).At(new Vector2(0.5f, 0), 0, -50)));

    static void Show(PlayerInfo player, Image image)
    {
        if (player.Pic is { } own)
            image.Sprite = new(own);
        else
            TextureFiller.GetTexture(player.socialId?.Network, player.socialId?.Id, player.AvatarId, player.id,
                picture => image.OrNull()?.Sprite = new(picture));
    }
}
