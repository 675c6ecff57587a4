using System.Diagnostics;

namespace Ostrel;

public sealed partial class Camera
{
    private static Material? _layingOver;

    /// <summary>Draws now, also when disabled and inside hooks.</summary>
    public void Render() => Render(null, "");

    /// <summary>
    /// Draws now, each object with the pass of <paramref name="replacement"/> whose tag has the same value; objects without one aren't drawn.
    /// </summary>
    /// <remarks>The materials keep giving the values.</remarks>
    public void Render(Shader? replacement, string tag)
    {
        var area = DrawnArea;
        if (area.Width < 1 || area.Height < 1)
            return;
        var begin = Stopwatch.GetTimestamp();
        var depth = Gpu.Depth;
        var list = DrawList.Take();
        try
        {
            Call(SceneObject, Hooks.BeforeCull);
            list.Collect(this, _layers);
            Draw(list, replacement, tag);
        }
        finally
        {
            list.Return();
            Gpu.PopTo(depth);
        }

        Engine.Meter.Add(this, Stopwatch.GetElapsedTime(begin).TotalMilliseconds);
    }

    /// <summary>Tells all components of an object that have the hook.</summary>
    internal void Call(SceneObject target, Hooks hook)
    {
        var components = target.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if ((components[i].Kind.Hooks & hook) != 0 && components[i].IsAwake)
                components[i].Call(hook, this);
        }
    }

    private void Draw(DrawList list, Shader? replacement, string tag)
    {
        var area = DrawnArea;
        var passes = ImagePasses();
        if (passes == 0)
        {
            Gpu.Push(Target, area);
            Empty();
            list.Draw(replacement, tag);
            FrameHooks.Drawn(this);
            Gpu.Pop();
            return;
        }

        // The image passes read what the camera has drawn, together with what it draws over.
        var picture = RenderTarget.Take((int)area.Width, (int)area.Height, format: Target?.Format ?? PixelFormat.Rgba8);
        if (Clear != Clear.Color)
        {
            Gpu.Push(Target, area);
            Gpu.Fetch(picture);
            Gpu.Pop();
        }

        Gpu.Push(picture);
        Empty();
        list.Draw(replacement, tag);
        FrameHooks.Drawn(this);
        Gpu.Pop();
        RunImagePasses(picture, passes, area);
    }

    private void Empty()
    {
        if (Clear != Clear.None)
            Gpu.Clear(Clear == Clear.Color ? Background : null);
    }

    private int ImagePasses()
    {
        var count = 0;
        foreach (var component in SceneObject.Components)
        {
            if ((component.Kind.Hooks & Hooks.Image) != 0 && component.IsAwake)
                count++;
        }

        return count;
    }

    /// <summary>Each pass reads the picture of the one before; the last writes where the camera draws.</summary>
    private void RunImagePasses(RenderTarget picture, int count, Rect area)
    {
        var isWhole = !LaysOver && area == Gpu.Whole(Target);
        var components = SceneObject.Components;
        for (var i = 0; i < components.Count && count > 0; i++)
        {
            if ((components[i].Kind.Hooks & Hooks.Image) == 0 || !components[i].IsAwake)
                continue;
            count--;
            var next = count == 0 && isWhole ? Target : RenderTarget.Take(picture.Width, picture.Height, format: picture.Format);
            components[i].CallImage(picture, next);
            picture.Return();
            if (next == Target)
                return;
            picture = next!;
        }

        // A part of the target can't be written by a pass that fills the whole.
        Gpu.Push(Target, area);
        Gpu.CopyHere(picture, LaysOver ? _layingOver ??= Material.ForEngine("sprite") : null);
        Gpu.Pop();
        picture.Return();
    }
}
