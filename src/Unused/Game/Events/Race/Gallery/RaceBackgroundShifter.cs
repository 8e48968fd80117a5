namespace Harbinet.Events;

/// <summary>The landscape behind running animals: two layers for everybody, and two for the player's own.</summary>
public sealed class RaceBackgroundShifter : IZSingleton<RaceBackgroundShifter>
{
    public ImageShifter back = null!, front = null!, localBack = null!, localFront = null!;

    public void Move(bool onlyLocal) => Set(onlyLocal, isMoving: true);

    public void Stop(bool onlyLocal) => Set(onlyLocal, isMoving: false);

    void Set(bool onlyLocal, bool isMoving)
    {
        localBack.active = localFront.active = isMoving;
        if (!onlyLocal)
            back.active = front.active = isMoving;
    }
}
