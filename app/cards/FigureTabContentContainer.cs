using System.Collections;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A graph of the object, or the view of it among the planets.</summary>
public sealed class FigureTabContentContainer : Control
{
    // From the template.
    public GraphContainer _graphContainer { get; set; } = null!;
    public SpaceViewControl _space { get; set; } = null!;
    public Button _openSpaceButton { get; set; } = null!;

    public ObjectTimeClickedHandler? JdLongPressed { get; set; }
    public ObjectSpaceClickedHandler? ObjectSpaceClicked { get; set; }

    public void Init(SkyParams param, IObjectInfoProvider provider, ITimeProvider timeProvider)
    {
        var shown = provider.CurrentObject;
        _graphContainer.JdLongPressed = (jd, type) => JdLongPressed?.Invoke(shown, new(jd, param), type);
        _graphContainer.Init(shown);
        if (!provider.HasSpaceView)
        {
            _space.SceneObject.Active = false;
            return;
        }

        // The first clock fixes the direction of the view, so it comes before the body.
        _space.TimeData = timeProvider.TimeData;
        _space.SelectedObject = shown as SolarObject;
        _openSpaceButton.OnButtonClick = _ =>
        {
            if (_space.SelectedObject is { } body)
                ObjectSpaceClicked?.Invoke(body, (new(timeProvider.Jd, param), timeProvider.Now), _space.UserTan, _space.UserRotation);
        };
    }

    public void ChangeMode(ObjectTabContentType contentType)
    {
        var isSpace = contentType == ObjectTabContentType.SpaceView;
        _graphContainer.SceneObject.Active = !isSpace;
        _space.SceneObject.Active = isSpace;
        _openSpaceButton.SceneObject.Active = isSpace;
        if (isSpace)
        {
            // Its first frame is half drawn.
            _space.alpha = 0;
            Dispatcher.Add(ShowSpace());
        }
        else
            _graphContainer.ChangeMode(contentType == ObjectTabContentType.MagnitudeGraph ? GraphProviderType.Magnitude : GraphProviderType.Altitude);
    }

    /// <summary>Points that the graph and its legend take at a width.</summary>
    public float Height(float parentWidth)
    {
        var height = _graphContainer.Height(parentWidth) + _graphContainer.BorderMin.Y + _graphContainer.BorderMax.Y;
        DesignSize = DesignSize with { Y = height };
        return height;
    }

    private IEnumerator ShowSpace()
    {
        yield return Wait.EndOfFrame;
        if (_space.IsAlive())
            _space.alpha = 1;
    }
}
