namespace Harbinet.ClubWarTower;

/// <summary>
/// The valley in which the towers stand: whole in every window, on its foot, with the places of the towers in its own units.
/// </summary>
sealed class WarField : WindowFollower
{
    /// <summary>As high as the pictures' skies end.</summary>
    static readonly Color Sky = Color.Hex("12294A");

    /// <summary>A chosen tower stands in light as wide as this.</summary>
    const float Light = 720;

    /// <summary>West, south, east and north, from a picture's upper left corner.</summary>
    static readonly (string Picture, Vector2[] Places)
        Upright = ("war/field-portrait", [new(190, 1230), new(540, 1506), new(890, 1230), new(540, 968)]),
        Wide = ("war/field-landscape", [new(750, 740), new(1410, 790), new(1725, 650), new(1085, 620)]);

    readonly RectTransform[] sockets = new RectTransform[4], lights = new RectTransform[4];
    Image valley = null!;
    PlaceBeside country = null!;

    public static Element Build(Action<ClubWarTowerController> take) => Driven<WarField>(field => field.Country(
        Driven<ClubWarTowerController>(towers => Area(field.Places(
                [.. Enumerable.Range(0, 3).Select(static _ => TowerLook.Normal<ClubWarTower>())],
                TowerLook.North().Out<ClubWarTowerSpecial>(tower => towers.specialTower = tower))))
            .Do(built => field.HandOver(built.GetComponent<ClubWarTowerController>()!, take))));

    /// <summary>With towers that act in a lesson, from the west to the north.</summary>
    public static Element BuildLesson(Element[] towers) =>
        Driven<WarField>(field => field.Country(Area(field.Places(towers[..3], towers[3])).Do(_ => field.Mark())));

    public override void FindPlace()
    {
        var (picture, places) = ScreenShape.IsLandscape ? Wide : Upright;
        var (room, sprite) = (RectTransform.Size, Sprites.Get(picture));
        var size = sprite.Rect.Size;
        var scale = MathF.Min(room.X / size.X, room.Y / size.Y);
        var map = valley.RectTransform;
        valley.Sprite = sprite;
        map.SizeDelta = size;
        map.AnchorMin = map.AnchorMax = map.Pivot = new Vector2(0.5f, 0);
        (map.LocalScale, map.AnchoredPosition) = (new Vector3(scale, scale, 1), Vector2.Zero);
        country.Show(sprite, isSeen: size.X * scale < room.X - 1);
        for (var i = 0; i < places.Length; i++)
        {
            Stand(sockets[i], places[i]);
            Stand(lights[i], places[i] - new Vector2(0, 190));
        }
    }

    protected override void OnRectChanged() => FindPlace();

    Element Country(Element towers) => Area(
        Fill(Sky),
        Picture(Upright.Picture).Out<Image>(image => valley = image).Containing(
            PlaceBeside.Build().Out<PlaceBeside>(built => country = built),
            Area([.. Enumerable.Range(0, 4).Select(index =>
                Picture("ui/glow").Size(Light, Light).Hidden().Do(built => lights[index] = built.RectTransform!))]),
            towers));

    /// <summary>The tower in the north is the furthest away, so the others stand before it.</summary>
    Element[] Places(Element[] normal, Element north) =>
        [Socket(3).InTheDistance().Containing(north), .. ((int[])[0, 2, 1]).Select(index => Socket(index).Containing(normal[index]))];

    Element Socket(int index) => Point().Named($"place {index}").Do(built => sockets[index] = built.RectTransform!);

    static void Stand(RectTransform what, Vector2 place)
    {
        what.AnchorMin = what.AnchorMax = new Vector2(0, 1);
        what.AnchoredPosition = place * new Vector2(1, -1);
    }

    void HandOver(ClubWarTowerController towers, Action<ClubWarTowerController> take)
    {
        Mark();
        towers.normalTowers = [.. sockets[..3].Select(static place => place.GetComponentInChildren<ClubWarTower>(includeInactive: true)!)];
        towers.normalTowerSockets = [.. sockets[..3]];
        towers.specialTowerSockets = sockets[3];
        towers.containerTransform = towers.RectTransform;
        take(towers);
    }

    void Mark()
    {
        foreach (var (index, place) in sockets.Index())
        {
            var tower = place.GetComponentInChildren<ClubWarTower>(includeInactive: true)!;
            tower.selectionImage = lights[index].SceneObject;
            tower.towerButton.Name = $"tower {index}";
        }
    }
}
