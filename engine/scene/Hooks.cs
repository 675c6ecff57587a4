namespace Ostrel;

/// <summary>The hooks that the engine looks up before it calls them.</summary>
[Flags]
internal enum Hooks
{
    None = 0,
    Start = 1,
    Update = 2,
    LateUpdate = 4,
    Pause = 8,
    Quit = 16,
    ChildrenChanged = 32,
    BeforeCull = 64,
    BeforeDraw = 128,
    Drawn = 256,
    Image = 512,
}
