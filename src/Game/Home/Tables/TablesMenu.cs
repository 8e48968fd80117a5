using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;
using ZivazoV2;
using static Harbinet.Ui.Kit.Kit;

namespace Harbinet.NewHome;

/// <summary>Sound, music and the rules, before anybody sits down.</summary>
static class TablesMenu
{
    public static void Open(Transform layer, GameMode mode, int targetScore)
    {
        const float top = 96;
        Popup popup = null!;
        void Close() => popup.Close();
        popup = Popup.Open(layer, "tables-menu", new Vector2(900, top + SoundSwitches.Height + 26 + 116 + 50), PopupPanel("pause_title".GetLocalization(), Close, false,
            SoundSwitches.Build(inMatch: false).Top(SoundSwitches.Height, top, Theme.PanelPadding),
            SunButton("pause_rules".GetLocalization(), () => RulesPopup.Open(layer, mode, targetScore), "glyphs/info").Named("rules").Bottom(116, 50, Theme.PanelPadding)), Close);
    }
}
