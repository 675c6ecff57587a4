/*
 * Runs the visibility pass: it finds what is wanted, makes what is missing, passes the settings on
 * and removes what has faded. Wanted decides for each constellation from the mode, the selection
 * and Nearest; ShowFigure and ShowGraph turn this into targets, towards which the objects then
 * fade. Figures are kept by model, graphs by constellation, borders by the names they separate.
 * With effects on, mayCreate limits a pass to one new figure or graph, and the rest wait for later
 * passes.
 */
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

public partial class ConstellationsScript
{
    /// <summary>One pass. Without effects everything is made and stands at its end at once.</summary>
    public void UpdateVisibility()
    {
        if (_objects == null || _settings == null || SkyCoreBase.Viewer is not { } viewer)
            return;
        var force = !SingleCreating;
        // Must come before the loop, because Wanted reads Nearest and both timers.
        UpdateNearest(force);
        var selected = SkyCoreBase.SelectedObject as Constellation;
        var mode = _settings.ConstellationVisible.Value;
        var mayCreate = true;

        // Head and tail of the serpent share a figure: it is seen when one of them is.
        foreach (var figure in SceneObjects.Values)
            figure.TargetVisibility = false;
        foreach (var constellation in Regular())
        {
            var (figure, graph) = Wanted(constellation, selected, mode);
            // This setting hides only the picture; the lines have their own, which ShowGraph
            // reads.
            figure &= _settings.ConstellationImageVisible.Value;
            if (constellation.Model != null)
                ShowFigure(constellation, figure, viewer, force, ref mayCreate);
            ShowGraph(constellation, graph, viewer, ref mayCreate);
        }

        var (image, brightness) = (ConstellationColors.Image, _settings.ConstellationImageBrightness);
        foreach (var figure in SceneObjects.Values)
            figure.UpdateParameters(figure.TargetVisibility, mode == ConstellationVisibility.All, image, force, brightness);
        foreach (var graph in StarGraphs.Values)
            graph.UpdateParameters(_settings.ConstellationImageVisible.Value, _settings.Brightness.Value, force);
        UpdateBoundaries(mode, selected, force);
        // Comes last, so that Alpha is read after the updates of this pass.
        RemoveFaded();
    }

    /// <summary>
    /// Tells whether the picture and the lines of a constellation are wanted, before the user's
    /// switches for them are applied. Mode All goes by what is in view alone, without the selection
    /// or the timers.
    /// </summary>
    private (bool Figure, bool Graph) Wanted(Constellation constellation, Constellation? selected, ConstellationVisibility mode)
    {
        if (mode == ConstellationVisibility.All)
        {
            var isVisible = IsVisible(constellation);
            return (isVisible, isVisible);
        }
        // Pictures are compared by model, lines by the constellation itself. If head and tail
        // share a model and the head is selected, both want the picture, but only the head gets
        // its lines.
        var (figure, graph) = (EqualModels(constellation, selected), SkyObject.AreObjectsEqual(constellation, selected));
        // Only the nearest one asks for its stars: all of them at once would hold up the first frame of dusk.
        if (mode == ConstellationVisibility.Selected || !(constellation == Nearest || EqualModels(constellation, Nearest))
            || SkyBehind.Atmosphere?.HidesAllOf(constellation) == true)
            return (figure, graph);
        // The selected one is shown at once, the nearest one only after its timer has passed
        // VisibilityTime.
        return (figure || (EqualModels(constellation, Nearest) && _imageVisibleTimer > VisibilityTime),
            graph || (constellation == Nearest && _graphVisibleTimer > VisibilityTime));
    }

    private void ShowFigure(Constellation constellation, bool isWanted, IViewer viewer, bool force, ref bool mayCreate)
    {
        if (SceneObjects.TryGetValue(constellation.Model!, out var figure))
        {
            // Adds to the target, which the pass has set to false before its loop. If the head is
            // wanted and the tail isn't, true stays true whichever comes first.
            figure.TargetVisibility |= isWanted;
            return;
        }
        // If another thing was already made in this pass, nothing is noted down: the next pass
        // finds the figure still missing and tries again.
        if (!isWanted || !mayCreate || BaseTemplate == null || _missingModels.Contains(constellation.Model!))
            return;
        figure = BaseTemplate.Create(SceneObject).Get<NxProConstellationSceneObject>()!;
        figure.Create(constellation, _timeData, viewer, force);
        figure.TargetVisibility = true;
        SceneObjects[constellation.Model!] = figure;
        // Turns false after the first new thing while effects are on. ShowGraph gets the same
        // flag, so figures and graphs share the limit.
        mayCreate = !SingleCreating;
    }

    private void ShowGraph(Constellation constellation, bool isWanted, IViewer viewer, ref bool mayCreate)
    {
        // A graph that exists gets its targets even when it isn't wanted, since this is what
        // starts its fade. A new one is made only when wanted.
        if (!StarGraphs.TryGetValue(constellation, out var graph))
        {
            if (!isWanted || !mayCreate || GraphTemplate == null)
                return;
            graph = GraphTemplate.Create(SceneObject).Get<NxProStarGraph>()!;
            graph.SceneObject.Name = constellation.Name + " graph";
            graph.GetStar = id => _findStar!(id);
            graph.Set(constellation, _timeData, viewer, _infoState);
            StarGraphs[constellation] = graph;
            mayCreate = !SingleCreating;
        }
        (graph.TargetVisibility, graph.LineVisibility) = (isWanted, isWanted && _settings!.ConstellationGraphVisible.Value);
    }

    private void UpdateBoundaries(ConstellationVisibility mode, Constellation? selected, bool force)
    {
        var isOn = _settings!.ConstellationBoundaryVisible.Value;
        var color = ConstellationColors.Boundary;
        // Hidden groups are updated too. An inactive one has no frames of its own, so it can only
        // come back through this call.
        foreach (var (names, group) in Boundaries)
        {
            // The borders of the nearest constellation don't wait for VisibilityTime; they follow
            // Nearest from the same pass.
            group.TargetVisibility = isOn && (mode == ConstellationVisibility.All || Borders(names, selected)
                || (mode == ConstellationVisibility.SelectedAndNearest && Borders(names, Nearest)));
            group.UpdateParameters(color, force);
        }
    }

    // The catalogue's names of constellations are the abbreviations that the borders have.
    private static bool Borders(string names, Constellation? constellation) =>
        constellation?.Name is { } name && names.Contains(name, StringComparison.OrdinalIgnoreCase);

    private void RemoveFaded()
    {
        // Keys are gathered first and removed afterwards, so the dictionary isn't changed while it
        // is being walked through.
        foreach (var (model, figure) in SceneObjects)
            if (figure.Alpha <= 0)
                _fadedFigures.Add(model);
        foreach (var model in _fadedFigures)
        {
            // Read before the figure is destroyed. ShowFigure refuses the models noted here;
            // otherwise a figure without a picture would be made and removed over and over.
            if (SceneObjects[model].IsMissing)
                _missingModels.Add(model);
            SceneObjects[model].SceneObject.Destroy();
            SceneObjects.Remove(model);
        }
        // The list is a field that each pass uses again, so it must be left empty.
        _fadedFigures.Clear();
        foreach (var (constellation, graph) in StarGraphs)
            if (graph.Alpha <= 0)
                _fadedGraphs.Add(constellation);
        foreach (var constellation in _fadedGraphs)
        {
            StarGraphs[constellation].SceneObject.Destroy();
            StarGraphs.Remove(constellation);
        }
        _fadedGraphs.Clear();
    }
}
