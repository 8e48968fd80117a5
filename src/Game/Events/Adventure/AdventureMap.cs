namespace Harbinet.Events.Adventure;

/// <summary>The map's two pictures, one for each shape of the window, with the stones and the road in the pictures' own units.</summary>
static class AdventureMap
{
    static readonly Color Sky = Color.Hex("163A50");

    static readonly View Upright = new("adventure/map-portrait",
        [new(410, 1440), new(770, 1400), new(860, 1130), new(490, 1080), new(200, 880), new(520, 760), new(860, 620), new(620, 420)],
        [new(590, 1440), new(900, 1280), new(680, 1090), new(290, 1020), new(330, 770), new(720, 740), new(790, 490)]);

    static readonly View Wide = new("adventure/map-landscape",
        [new(370, 690), new(580, 510), new(770, 740), new(1050, 600), new(1280, 770), new(1610, 740), new(1410, 520), new(1630, 390)],
        [new(450, 570), new(690, 600), new(920, 720), new(1170, 650), new(1450, 800), new(1560, 620), new(1480, 420)]);

    [SceneTemplate("adventure-map")]
    public static Element Build() => Area().Named("map").With<AdventureBackground>(static map =>
    {
        map.Transform.Build(
            Fill(Sky).Do(built => map.backgroundVertical = built),
            Picture(Upright.Picture).Out<Image>(built => map.centerImage = built).Containing(
                PlaceBeside.Build().Out<PlaceBeside>(built => map.backgroundHorizontal = built)));
        map.stepTransforms = [.. Upright.Stops.Select(_ => Point().Named("place")(map.centerImage.Transform).RectTransform!)];
        map.stepTemplates = [AdventureStep.Build()];
        map.characterAnimatorTemplate = AdventureFox.Build();
        (map.characterShift, map.characterMovementDuration, map.characterScaleMultiplier) = (new Vector3(0, -12, 0), 0.9f, 0.84f);
    }).Shaped(static (rect, isWide) => rect.GetComponent<AdventureBackground>()!.Show(isWide ? Wide : Upright));

    /// <param name="Stops">The middle of each stone, from the upper left corner.</param>
    /// <param name="Bends">A point of the road between each two stones.</param>
    public sealed record View(string Picture, Vector2[] Stops, Vector2[] Bends)
    {
        /// <summary>As the picture's children are placed.</summary>
        public Vector3 Place(Vector2 point)
        {
            var size = Sprites.Get(Picture).Rect.Size;
            return new(point.X - size.X / 2, size.Y / 2 - point.Y, 0);
        }
    }
}
