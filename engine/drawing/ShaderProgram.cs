/*
 * Builds one OpenGL program for one set of keywords and feeds it the values to draw with. Compile
 * writes uniform declarations from the file's head, puts them before the same source for both
 * stages, links, and hands the result to the private constructor, which looks up the uniform
 * locations. For drawing, Use comes first, because it makes the program current and binds the
 * textures; Place then sends eye, clock and matrices for a mesh. Uniforms keep their values inside
 * the program, so the stamps and last values in the fields tell which calls can be left out.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>One compiled variant of a shader file, and the values that it was last given.</summary>
internal sealed partial class ShaderProgram
{
    /// <summary>
    /// Both stages get these declarations. The constructor looks the names up in the same spelling;
    /// one that the shader doesn't use has location -1 and is skipped when values are sent.
    /// </summary>
    private const string Common = """
        uniform mat4 uMvp;
        uniform mat4 uModel;
        uniform mat4 uView;
        uniform mat4 uProjection;
        uniform vec3 uCamera;
        uniform vec4 uTarget;
        uniform vec4 uClock;
        uniform int uPass;

        """;

    /// <summary>
    /// VARYING is "out" here and "in" for the fragment stage, so one line of the source declares
    /// both ends of an interpolated value.
    /// </summary>
    private const string VertexInputs = """
        #define VERTEX
        #define VARYING out
        layout(location = 0) in vec3 aPosition;
        layout(location = 1) in vec3 aNormal;
        layout(location = 2) in vec4 aTangent;
        layout(location = 3) in vec4 aColor;
        layout(location = 4) in vec2 aUv0;
        layout(location = 5) in vec2 aUv1;
        layout(location = 6) in vec2 aUv2;

        """;

    private const string FragmentOutputs = """
        #define FRAGMENT
        #define VARYING in
        layout(location = 0) out vec4 oColor;

        """;

    private static readonly PropertyId _mainTexture = "_MainTex";
    /// <summary>
    /// Indexed by PropertyKind, so the order must follow that enum: Color and Vector, 2 and 3, are
    /// both vec4.
    /// </summary>
    private static readonly string[] _typeNames = ["float", "int", "vec4", "vec4", "mat4", "sampler2D"];

    private readonly uint _name;
    private readonly Slot[] _values;
    private readonly Slot[] _textures;
    /// <summary>
    /// The _ST last sent for each unit. It begins with zeros, as uniforms do after linking, so a
    /// place of zeros needs no sending.
    /// </summary>
    private readonly Vector4[] _texturePlaces;
    private readonly int _mvp;
    private readonly int _model;
    private readonly int _view;
    private readonly int _projection;
    private readonly int _camera;
    private readonly int _target;
    private readonly int _clock;
    private readonly int _pass;
    private int _latestPass;
    private long _materialStamp = -1;
    private long _globalsStamp = -1;
    private long _eyeStamp = -1;
    private int _frame = -1;
    private Matrix4 _place;

    private ShaderProgram(uint name, IEnumerable<ShaderProperty> properties)
    {
        _name = name;
        // Location reads _name, which therefore has to be set first. The query is lazy and runs
        // again for each of the two arrays.
        var slots = properties.Select(property => new Slot(property, Location(property.Id.Name), Location($"{property.Id.Name}_ST")));
        // What the compiler dropped as unused has location -1. A texture without either location
        // takes no unit, but one of which only the _ST is used stays.
        _textures = [.. slots.Where(slot => slot.Property.Kind == PropertyKind.Texture && (slot.Location >= 0 || slot.PlaceLocation >= 0))];
        _values = [.. slots.Where(slot => slot.Property.Kind != PropertyKind.Texture && slot.Location >= 0)];
        (_mvp, _model, _view, _projection) = (Location("uMvp"), Location("uModel"), Location("uView"), Location("uProjection"));
        (_camera, _target, _clock, _pass) = (Location("uCamera"), Location("uTarget"), Location("uClock"), Location("uPass"));

        _texturePlaces = new Vector4[_textures.Length];
        Graphics.Use(name);
        for (var unit = 0; unit < _textures.Length; unit++)
        {
            // A sampler uniform holds a unit number. Its index in _textures is that number for
            // good, and Use binds by the same index.
            Graphics.Gl.Uniform1(_textures[unit].Location, unit);
        }
    }

    /// <summary>It has drawn. Drivers do most of their compiling at the first draw.</summary>
    public bool IsWarm { get; set; }

    /// <summary>What compiling took.</summary>
    public double Milliseconds { get; private init; }

    /// <summary>
    /// Gives null after a compile or link error, which is logged, and throws when the variant
    /// declares too many textures. Each bit of the keywords stands for the entry of Head.Keywords
    /// at that index: with CLOUDS and RINGS declared, 2 defines only RINGS.
    /// </summary>
    public static ShaderProgram? Compile(ShaderFile file, string source, ulong keywords)
    {
        var begin = Stopwatch.GetTimestamp();
        var gl = Graphics.Gl;
        var properties = file.Head.Properties.Where(property => property.IsIn(keywords)).ToList();
        // GLSL allows nothing but blanks and comments before the version, so the defines follow
        // it.
        var head = new StringBuilder("#version 330 core\n");
        for (var i = 0; i < file.Head.Keywords.Count; i++)
        {
            if ((keywords & (1ul << i)) != 0)
                head.Append("#define ").Append(file.Head.Keywords[i]).Append(" 1\n");
        }

        head.Append(Common);
        foreach (var property in properties)
        {
            head.Append("uniform ").Append(_typeNames[(int)property.Kind]).Append(' ').Append(property.Id.Name).Append(";\n");
            if (property.Kind == PropertyKind.Texture)
                head.Append("uniform vec4 ").Append(property.Id.Name).Append("_ST;\n");
        }

        var vertex = CompileStage(file, ShaderType.VertexShader, $"{head}{VertexInputs}{source}");
        // The fragment stage isn't tried after a failed vertex stage, so a 0 here means that
        // either failed.
        var fragment = vertex == 0 ? 0 : CompileStage(file, ShaderType.FragmentShader, $"{head}{FragmentOutputs}{source}");
        if (fragment == 0)
            return null;

        var name = gl.CreateProgram();
        gl.AttachShader(name, vertex);
        gl.AttachShader(name, fragment);
        gl.LinkProgram(name);
        foreach (var stage in (ReadOnlySpan<uint>)[vertex, fragment])
        {
            // Attached, they would stay as long as the program.
            gl.DetachShader(name, stage);
            gl.DeleteShader(stage);
        }

        if (gl.GetProgram(name, ProgramPropertyARB.LinkStatus) == 0)
        {
            // The message is pressed into one line, in the same form as the errors of
            // CompileStage. Linking concerns no single line, hence the 1.
            Log.Error($"content/shaders/{file.Name}.glsl:1: {gl.GetProgramInfoLog(name).Trim().ReplaceLineEndings(" ")}");
            gl.DeleteProgram(name);
            return null;
        }

        // Counts what the head declares for this variant, even textures that the compiler dropped.
        if (properties.Count(property => property.Kind == PropertyKind.Texture) > Graphics.MaxTextures)
            throw new InvalidOperationException($"The shader {file.Name} has more than {Graphics.MaxTextures} textures.");
        return new ShaderProgram(name, properties) { Milliseconds = Stopwatch.GetElapsedTime(begin).TotalMilliseconds };
    }

    /// <summary>Makes it the program in use, with the values of a material.</summary>
    /// <param name="mainTexture">Takes the place of the material's own _MainTex.</param>
    public void Use(MaterialValues material, Texture? mainTexture, int pass)
    {
        Graphics.Use(_name);
        // The uniform is 0 after linking, and so is _latestPass: a first draw with pass 0 needs no
        // call.
        if (_latestPass != pass && _pass >= 0)
            Graphics.Gl.Uniform1(_pass, _latestPass = pass);
        var globals = Shader.Globals.Values;
        // A single new stamp sends all numbers and matrices again, from the material and the
        // globals alike. A change that leaves both stamps as they were doesn't reach the program.
        if (_materialStamp != material.Stamp || _globalsStamp != globals.Stamp)
        {
            (_materialStamp, _globalsStamp) = (material.Stamp, globals.Stamp);
            foreach (var slot in _values)
            {
                Send(slot, slot.Property.IsGlobal ? globals : material);
            }

            for (var unit = 0; unit < _textures.Length; unit++)
            {
                var slot = _textures[unit];
                var place = (slot.Property.IsGlobal ? globals : material).TexturePlace(slot.Property.Id);
                if (slot.PlaceLocation < 0 || _texturePlaces[unit] == place)
                    continue;
                _texturePlaces[unit] = place;
                Graphics.Gl.Uniform4(slot.PlaceLocation, place);
            }
        }

        // Other programs use the same units, and a texture may have new pixels.
        for (var unit = 0; unit < _textures.Length; unit++)
        {
            var property = _textures[unit].Property;
            // The replacement changes only the picture: the _ST sent above still comes from the
            // material or the globals.
            var texture = mainTexture != null && property.Id == _mainTexture ? mainTexture : (property.IsGlobal ? globals : material).Texture(property.Id);
            if (texture is null or { IsDisposed: true })
                texture = PlainTextures.Get(property.DefaultTexture);
            texture.Use(unit);
        }
    }

    /// <summary>Where the next mesh stands, and who looks at it.</summary>
    public unsafe void Place(Eye eye, in Matrix4 mvp, in Matrix4 model)
    {
        var gl = Graphics.Gl;
        // Has to be worked out before _eyeStamp is renewed below. A new eye changes uMvp even for
        // a mesh that hasn't moved.
        var isSamePlace = _eyeStamp == eye.Stamp && _place == model;
        if (_eyeStamp != eye.Stamp)
        {
            _eyeStamp = eye.Stamp;
            SendMatrix(_view, eye.View);
            SendMatrix(_projection, eye.Projection);
            if (_camera >= 0)
                gl.Uniform3(_camera, eye.Position);
            if (_target >= 0)
                gl.Uniform4(_target, eye.Width, eye.Height, 1 / eye.Width, 1 / eye.Height);
        }

        // The first call in a frame sends the clock, and later ones find the same frame number.
        if (_clock >= 0 && _frame != Clock.Frame)
        {
            _frame = Clock.Frame;
            gl.Uniform4(_clock, (float)Clock.Game, (float)Clock.Real, (float)Clock.SinceScene, Clock.Delta);
        }

        // All batches stand at the origin.
        if (isSamePlace)
            return;
        _place = model;
        SendMatrix(_mvp, mvp);
        SendMatrix(_model, model);
    }

    /// <summary>
    /// Gives the driver's name of the shader, or 0 once the error is logged and the shader deleted.
    /// </summary>
    private static uint CompileStage(ShaderFile file, ShaderType type, string source)
    {
        var gl = Graphics.Gl;
        var name = gl.CreateShader(type);
        gl.ShaderSource(name, source);
        gl.CompileShader(name);
        if (gl.GetShader(name, ShaderParameterName.CompileStatus) != 0)
            return name;

        // Drivers write "0:12(5): error: ..." or "0(12) : error ...".
        var message = gl.GetShaderInfoLog(name).Trim();
        var place = DriverPlace().Match(message);
        var (text, line) = place.Success ? (int.Parse(place.Groups["text"].Value, CultureInfo.InvariantCulture), place.Groups["line"].Value) : (0, "1");
        var fault = message[place.Length..].TrimStart(' ', ':').Split('\n')[0];
        // The text number is an index into file.Names; out of range, the file's own name is used.
        Log.Error($"content/shaders/{file.Names.ElementAtOrDefault(text) ?? file.Name}.glsl:{line}: {fault}");
        gl.DeleteShader(name);
        return 0;
    }

    [GeneratedRegex(@"^\s*(ERROR: )?(?<text>\d+)[:(](?<line>\d+)(\(\d+\)|\))?")]
    private static partial Regex DriverPlace();

    /// <summary>
    /// What the values lack comes from the property's default, or is the identity for a matrix. An
    /// Int is cut, not rounded: 2.9 arrives as 2. Color and Vector share the last case.
    /// </summary>
    private static void Send(Slot slot, MaterialValues values)
    {
        var property = slot.Property;
        if (property.Kind == PropertyKind.Matrix)
        {
            SendMatrix(slot.Location, values.Matrix(property.Id) ?? Matrix4.Identity);
            return;
        }

        var value = values.Numbers(property.Id) ?? property.Default;
        switch (property.Kind)
        {
            case PropertyKind.Float:
                Graphics.Gl.Uniform1(slot.Location, value.X);
                break;
            case PropertyKind.Int:
                Graphics.Gl.Uniform1(slot.Location, (int)value.X);
                break;
            default:
                Graphics.Gl.Uniform4(slot.Location, value);
                break;
        }
    }

    private static unsafe void SendMatrix(int location, in Matrix4 matrix)
    {
        if (location < 0)
            return;
        // The floats go up in the order in which they lie in memory, because the argument before
        // them turns transposing off.
        fixed (Matrix4* p = &matrix)
        {
            Graphics.Gl.UniformMatrix4(location, 1, false, (float*)p);
        }
    }

    private int Location(string name) => Graphics.Gl.GetUniformLocation(_name, name);

    /// <summary>
    /// PlaceLocation is that of the _ST uniform, and -1 where there is none.
    /// </summary>
    private readonly record struct Slot(ShaderProperty Property, int Location, int PlaceLocation);
}
