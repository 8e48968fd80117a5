using System.Collections;

namespace ZivazoV2;

/// <summary>Lets the local player choose what to declare, and shows what others declare.</summary>
public sealed class DeclarationPanel : TablePanel
{
    public void Ask(List<CoincheDeclarationsData> proposed, Action<List<CoincheDeclarationsData>> answer) { }

    /// <summary>Nothing to declare: answers in the next frame, never within the call.</summary>
    public void AnswerLater(Action<List<CoincheDeclarationsData>> answer) { }

    public IEnumerator Show(PlayerID player, CoincheDeclarationsData declaration)
    {
        yield break;
    }

    public void Close() { }
}
