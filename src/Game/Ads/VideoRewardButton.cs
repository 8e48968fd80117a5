using Harbinet.Engine;
using Harbinet.Ui.Kit;

namespace Harbinet.Ads;

/// <summary>Offers a rewarded video. There are none to show yet, so every attempt ends in an error and nothing is rewarded.</summary>
public sealed class VideoRewardButton : Component
{
    public SceneEvent OnVideoCompleted = new();
    public SceneEvent OnVideoError = new();
    public VideoType videoType;

    public event Action VideoCompleted
    {
        add => OnVideoCompleted.AddListener(value);
        remove => OnVideoCompleted.RemoveListener(value);
    }

    /// <summary>Whether express tickets may be offered in place of the video.</summary>
    public bool CanShowOffer { get; set; } = true;

    public void OnVideoButtonPressed() => ShowAdv(videoType.ToString());

    public void ShowAdv(string placement) => OnVideoError.Invoke();

    protected override void OnEnable() => GetComponent<Button>()?.OnClick.AddListener(OnVideoButtonPressed);

    protected override void OnDisable() => GetComponent<Button>()?.OnClick.RemoveListener(OnVideoButtonPressed);
}

public static class VideoButtons
{
    /// <summary>Lets a button show a video when it is pressed.</summary>
    public static Element WithVideo(this Element button, VideoType type, Action rewarded, Action failed) => button.With<VideoRewardButton>(video =>
    {
        video.videoType = type;
        video.OnVideoCompleted.AddListener(rewarded);
        video.OnVideoError.AddListener(failed);
    });
}
