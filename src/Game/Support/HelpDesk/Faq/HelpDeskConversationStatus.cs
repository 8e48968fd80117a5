namespace Harbinet.Support;

/// <summary>The button to the conversation, which shows whether somebody has answered.</summary>
public sealed class HelpDeskConversationStatus : Component
{
    public SceneObject unreadMessages = null!, ticketOpen = null!, defaultState = null!;

    public event Action? ButtonClick;

    public static Element Build() => Driven<HelpDeskConversationStatus>(static it => Area(
        Look(it, "icons/letter", "helpdesk_write").Do(look => it.defaultState = look),
        Look(it, "icons/letter-open", "helpdesk_conversation").Do(look => it.ticketOpen = look),
        Look(it, "icons/letter-new", "helpdesk_new_answer").Do(look => it.unreadMessages = look))).Named("conversation");

    public void SetUnread() => Show(unreadMessages);

    public void SetOpen() => Show(ticketOpen);

    public void SetDefault() => Show(defaultState);

    public void Button_Click() => ButtonClick?.Invoke();

    static Element Look(HelpDeskConversationStatus it, string icon, string text) =>
        TealButton(text.GetLocalization(), it.Button_Click, icon, 38).Fill().Named("write");

    void Show(SceneObject look)
    {
        foreach (var each in (SceneObject[])[unreadMessages, ticketOpen, defaultState])
            each.SetActive(each == look);
    }
}
