using System.Collections;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A graph of the object, or the view of it among the planets.</summary>
public sealed class FigureTabContentContainer : Control
{
    // From the template.
    public GraphContainer GraphContainer { get; set; } = null!;
    public SpaceViewControl Space { get; set; } = null!;
    public Button OpenSpaceButton { get; set; } = null!;

    public ObjectTimeClickedHandler? JdLongPressed { get; set; }
    public ObjectSpaceClickedHandler? ObjectSpaceClicked { get; set; }

    public void Init(SkyParams param, IObjectInfoProvider provider, ITimeProvider timeProvider)
    {
        var shown = provider.CurrentObject;
        GraphContainer.JdLongPressed = (jd, type) => JdLongPressed?.Invoke(shown, new(jd, param), type);
        GraphContainer.Init(shown);
        if (!provider.HasSpaceView)
        {
            Space.SceneObject.Active = false;
            return;
        }

        // The first clock fixes the direction of the view, so it comes before the body.
        Space.TimeData = timeProvider.TimeData;
        Space.SelectedObject = shown as SolarObject;
        OpenSpaceButton.OnButtonClick = _ =>
        {
            if (Space.SelectedObject is { } body)
                ObjectSpaceClicked?.Invoke(body, (new(timeProvider.Jd, param), timeProvider.Now), Space.UserTan, Space.UserRotation);
        };
    }

    public void ChangeMode(ObjectTabContentType contentType)
    {
        var isSpace = contentType == ObjectTabContentType.SpaceView;
        GraphContainer.SceneObject.Active = !isSpace;
        Space.SceneObject.Active = isSpace;
        OpenSpaceButton.SceneObject.Active = isSpace;
        if (isSpace)
        {
            // Its first frame is half drawn.
            Space.Alpha = 0;
            Dispatcher.Add(ShowSpace());
        }
        else
            GraphContainer.ChangeMode(contentType == ObjectTabContentType.MagnitudeGraph ? GraphProviderType.Magnitude : GraphProviderType.Altitude);
    }

    /// <summary>Points that the graph and its legend take at a width.</summary>
    public float Height(float parentWidth)
    {
        var height = GraphContainer.Height(parentWidth) + GraphContainer.BorderMin.Y + GraphContainer.BorderMax.Y;
        DesignSize = DesignSize with { Y = height };
        return height;
    }

    private IEnumerator ShowSpace()
    {
        yield return Wait.EndOfFrame;
        if (Space.IsAlive())
            Space.Alpha = 1;
    }
}
