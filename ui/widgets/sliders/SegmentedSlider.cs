namespace Ostrel;

/// <summary>A slider whose track is divided by labelled points, each with a value of its own; between them the value changes evenly.</summary>
public class SegmentedSlider : Control
{
    public delegate void MoveEndedEventHandler(SegmentedSlider who);
    public delegate void ValueChangedEventHandler(SegmentedSlider who, float value, bool moving);

    private float _value;

    public MoveEndedEventHandler? MoveEnded { get; set; }
    public ValueChangedEventHandler? ValueChanged { get; set; }

    public Slider? Slider { get; set; }
    public Control? VerticesContainer { get; set; }
    public Control? ButtonContainer { get; set; }

    /// <summary>From left to right; the child "Text" of each shows its value.</summary>
    public Control[] Vertices { get; set; } = [];

    /// <summary>One for each vertex, growing.</summary>
    public float[] VertexValues { get; set; } = [];

    /// <summary>One for each part of the track.</summary>
    public Button[] Buttons { get; set; } = [];

    /// <summary>Set from code it moves the thumb and tells nobody.</summary>
    public float Value
    {
        get => _value;
        set
        {
            _value = value;
            if (Vertices.Length < 2 || Slider == null)
                return;
            var right = 1;
            while (right < Vertices.Length - 1 && VertexValues[right] < value)
                right++;
            var share = (value - VertexValues[right - 1]) / (VertexValues[right] - VertexValues[right - 1]);
            Slider.Progress = Place(right - 1) + ((Place(right) - Place(right - 1)) * share);
        }
    }

    /// <summary>The first vertex at or beyond the thumb, never the one at the track's start.</summary>
    public int CurrentRightVertex
    {
        get
        {
            var right = 1;
            while (right < Vertices.Length - 1 && Place(right) < (Slider?.Progress ?? 0))
                right++;
            return right;
        }
    }

    /// <summary>Ignored unless there is one value for each vertex.</summary>
    public void SetVertexValues(float[] values)
    {
        if (values.Length != Vertices.Length)
            return;
        VertexValues = values;
        Label();
        UpdateValue();
    }

    protected override void OnStart()
    {
        Label();
        UpdateValue();
        if (Slider == null)
            return;
        Slider.OnSlideEnd = _ => EndMove();
        Slider.OnChanged = (_, _, moving) => Change(moving);
        for (var i = 0; i < Buttons.Length; i++)
        {
            var vertex = i + 1;
            Buttons[i].OnButtonClick = _ =>
            {
                Slider.Progress = Place(vertex);
                Change(false);
                EndMove();
            };
        }
    }

    private double Place(int vertex) => Vertices[vertex].BorderMin.X / (VerticesContainer?.InitialSize.X is > 0 and var width ? width : 1);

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
        if (Vertices.Length < 2 || VertexValues.Length != Vertices.Length || Slider == null)
            return;
        var right = CurrentRightVertex;
        var share = (Slider.Progress - Place(right - 1)) / (Place(right) - Place(right - 1));
        _value = (float)(VertexValues[right - 1] + ((VertexValues[right] - VertexValues[right - 1]) * share));
    }

    private void Label()
    {
        for (var i = 0; i < Math.Min(Vertices.Length, VertexValues.Length); i++)
            if (Vertices[i].GetChild<SpriteText>("Text") is { } text)
                text.Text = FormatUtils.FormatSigned(VertexValues[i]);
    }
}
