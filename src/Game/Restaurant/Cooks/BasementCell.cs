namespace Harbinet.Restaurant;

/// <summary>The street front at the foot of the tower, where new cooks come in.</summary>
public sealed class BasementCell : FoodPalaceCellActivationEvents
{
    /// <summary>How a cook on the street looks from here.</summary>
    public const float Scale = 0.74f;

    const float Doorstep = 50;

    const float DoorWay = 100;

    public Transform start = null!, second = null!, door = null!, doorLeft = null!, doorRight = null!;
    public Image basementLeftImage = null!;

    /// <summary>Only for a front that comes in two halves.</summary>
    public Image? basementRightImage;

    /// <summary>Cooks walk in front of the wall, but behind the doors.</summary>
    public Transform street = null!;

    SceneObject? cook;

    /// <summary>The leaves slide behind the wall.</summary>
    public static Element Build() => Driven<BasementCell>(static cell => Area(
        Picture("restaurant/basement").Fill().Out<Image>(image => cell.basementLeftImage = image),
        Area(Spot("start", 190, 477, it => cell.start = it), Spot("second", 540, 477, it => cell.second = it),
            Spot("door", 548, 440, it => cell.door = it)).Named("street").Do(built => cell.street = built.Transform),
        Window(
            Picture("restaurant/basement-door").Box(0, 0, 100, 240).Do(built => cell.doorLeft = built.Transform),
            Area(Picture("restaurant/basement-door").At(new Vector2(0.5f), pivot: new Vector2(0.5f)).Mirrored())
                .Box(100, 0, 100, 240).Do(built => cell.doorRight = built.Transform)
        ).Box(440, 196, 200, 240).Named("street door")));

    public void DoNewChefAnimation(Action? onCompleteAction)
    {
        Destroy(cook);
        var palace = ServiceLocator.FoodPalaceManager;
        // The first cook has only one floor to go to.
        var figure = (palace.OwnedCooks > 1 ? palace.GetGenericChef() : palace.GetFloorChef(0)).Build(street);
        cook = figure.SceneObject;
        figure.Transform.LocalScale = new Vector3(Scale, Scale, 1);
        var group = cook.AddComponent<CanvasGroup>(static it => it.Alpha = 0);
        group.TweenFade(1, 0.5);
        figure.PlayAlongPath(() =>
            {
                Destroy(figure.SceneObject);
                onCompleteAction?.Invoke();
            },
            new StartWaypoint(start), new IdleWaypoint { Duration = 1.5f }, new WalkWaypoint(second) { Duration = 2 },
            new WalkVerticalWaypoint(Doorstep) { Duration = 1 }, new WalkWaypoint(door) { Duration = 1 },
            new IdleWaypoint { Duration = 2 });
        Slide(doorLeft, -DoorWay);
        Slide(doorRight, DoorWay);
    }

    protected override void OnStart()
    {
        basementLeftImage.Sprite = ServiceLocator.FoodPalaceManager.GetBasementSprite();
        basementRightImage?.Sprite = basementLeftImage.Sprite;
    }

    protected override void OnDisable() => Destroy(cook);

    static void Slide(Transform leaf, float way)
    {
        Tweens.Kill(leaf, complete: true);
        var closed = leaf.LocalPosition;
        new Sequence().AppendInterval(1).Append(leaf.TweenLocalMove(closed + new Vector3(way, 0, 0), 1))
            .AppendInterval(3).Append(leaf.TweenLocalMove(closed, 1)).SetTarget(leaf);
    }

    static Element Spot(string name, float x, float y, Action<Transform> take) =>
        Area().Box(x, y, 0, 0).Named(name).Do(built => take(built.Transform));
}
