namespace Zivazo;

/// <summary>For buttons outside the canvas.</summary>
public class UIAudioBaseButtonNonUi : UIAudio<BaseButtonNonUi>
{
    protected override void Hook(BaseButtonNonUi button) => button.onClick.AddListener(Play);

    protected override void Unhook(BaseButtonNonUi button) => button.onClick.RemoveListener(Play);
}

public sealed class UIAudioButtonNonUi : UIAudioBaseButtonNonUi;
