namespace Zivazo;

/// <summary>For events of animations.</summary>
public sealed class PlaySoundInAnimation : Component
{
    public SoundId soundToPlay;

    public void PlaySound() => FXController.Instance?.PlaySound(soundToPlay);
}
