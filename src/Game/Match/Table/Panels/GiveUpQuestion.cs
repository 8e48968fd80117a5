namespace ZivazoV2;

/// <summary>Asks before a running match is given up. Enter, Escape and a click beside all mean staying.</summary>
static class GiveUpQuestion
{
    public static Popup Open(Transform layer, string titleKey, string textKey, string yesKey, Action giveUp, Action? stay = null)
    {
        Popup question = null!;
        // The practice is free, and a coupon or a video has opened the door and is gone anyway.
        var hasStake = ServiceLocator.GameTableProvider.Table is { CoinCost: > 0 } or { TokenCost: > 0 };
        var text = textKey.GetLocalization(hasStake ? $" {"leave_stake".GetLocalization()}" : "");
        return question = Popup.Open(layer, "leave-question", new Vector2(820, 470), PopupPanel(titleKey.GetLocalization(), null, true,
            Text(text, 34, Theme.Ink, FontWeight.SemiBold, wrap: true).Fill(70, 190, 70, 86),
            WideRow(Theme.ButtonGap,
                CoralButton(yesKey.GetLocalization(), GiveUp).Named("leave-yes").Layout(flexibleWidth: 2),
                SunButton("leave_no".GetLocalization(), Stay).Named("leave-no").Layout(flexibleWidth: 3))
                .Bottom(120, 50, Theme.PanelPadding)), Stay);

        void Stay()
        {
            question.Close();
            stay?.Invoke();
        }

        void GiveUp()
        {
            if (!question.IsOpen)
                return;
            question.Close();
            giveUp();
        }
    }
}
