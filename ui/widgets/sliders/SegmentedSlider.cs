namespace Ostrel;

/// <summary>A slider whose track is divided by labelled points, each with a value of its own; between them the value changes evenly.</summary>
public class SegmentedSlider : Control
{
    public delegate void MoveEndedEventHandler(SegmentedSlider who);
    public delegate void ValueChangedEventHandler(SegmentedSlider who, float value, bool moving);

    private float _value;

    public MoveEndedEventHandler? MoveEnded { get; set; }
    public ValueChangedEventHandler? ValueChanged { get; set; }

    public Slider? slider { get; set; }
    public Control? verticesContainer { get; set; }
    public Control? buttonContainer { get; set; }

    /// <summary>From left to right; the child "Text" of each shows its value.</summary>
    public Control[] vertices { get; set; } = [];

    /// <summary>One for each vertex, growing.</summary>
    public float[] vertexValues { get; set; } = [];

    /// <summary>One for each part of the track.</summary>
    public Button[] buttons { get; set; } = [];

    /// <summary>Set from code it moves the thumb and tells nobody.</summary>
    public float Value
    {
        get => _value;
        set
        {
            _value = value;
            if (vertices.Length < 2 || slider == null)
                return;
            var right = 1;
            while (right < vertices.Length - 1 && vertexValues[right] < value)
                right++;
            var share = (value - vertexValues[right - 1]) / (vertexValues[right] - vertexValues[right - 1]);
            slider.Progress = Place(right - 1) + ((Place(right) - Place(right - 1)) * share);
        }
    }

    /// <summary>The first vertex at or beyond the thumb, never the one at the track's start.</summary>
    public int CurrentRightVertex
    {
        get
        {
            var right = 1;
            while (right < vertices.Length - 1 && Place(right) < (slider?.Progress ?? 0))
                right++;
            return right;
        }
    }

    /// <summary>Ignored unless there is one value for each vertex.</summary>
    public void SetVertexValues(float[] values)
    {
        if (values.Length != vertices.Length)
            return;
        vertexValues = values;
        Label();
        UpdateValue();
    }

    protected override void OnStart()
    {
        Label();
        UpdateValue();
        if (slider == null)
            return;
        slider.OnSlideEnd = _ => EndMove();
        slider.OnChanged = (_, _, moving) => Change(moving);
        for (var i = 0; i < buttons.Length; i++)
        {
            var vertex = i + 1;
            buttons[i].OnButtonClick = _ =>
            {
                slider.Progress = Place(vertex);
                Change(false);
                EndMove();
            };
        }
    }

    private double Place(int vertex) => vertices[vertex].BorderMin.X / (verticesContainer?.InitialSize.X is > 0 and var width ? width : 1);

    private void Change(bool moving)
    {
        UpdateValue();
        ValueChanged?.Invoke(this, _value, moving);
    }

    private void EndMove()
    {
        UpdateValue();
        MoveEnded?.Invoke(this);
    }

    private void UpdateValue()
    {
        if (vertices.Length < 2 || vertexValues.Length != vertices.Length || slider == null)
            return;
        var right = CurrentRightVertex;
        var share = (slider.Progress - Place(right - 1)) / (Place(right) - Place(right - 1));
        _value = (float)(vertexValues[right - 1] + ((vertexValues[right] - vertexValues[right - 1]) * share));
    }

    private void Label()
    {
        for (var i = 0; i < Math.Min(vertices.Length, vertexValues.Length); i++)
            if (vertices[i].GetChild<SpriteText>("Text") is { } text)
                text.Text = FormatUtils.FormatSigned(vertexValues[i]);
    }
}
