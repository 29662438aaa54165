namespace Engine;

public class Column() : Line(down: true);
