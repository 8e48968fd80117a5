using Harbinet.Engine;
using SDL;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>Gives the desktop's pointer the shape that the game asks for. SDL frees the cursors when it quits.</summary>
sealed unsafe class PointerShapes
{
    readonly SDL_Cursor* hand = SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER);
    readonly SDL_Cursor* text = SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT);
    PointerShape shown;

    public void Show(PointerShape shape)
    {
        if (shape == shown)
            return;
        shown = shape;
        SDL_SetCursor(shape == PointerShape.Hand ? hand : shape == PointerShape.Text ? text : SDL_GetDefaultCursor());
    }
}
