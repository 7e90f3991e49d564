"""Where the sprites of the map stand on its grid: for each the cells it covers, and the place in its picture of the point
where its first cell begins (that cell's left corner). Layouts need both.
anchors.py MAP.XML > MAP.ANCHORS.JSON"""
import json, math, os, re, sys
here=os.path.dirname(os.path.abspath(__file__))
kinds={m[0]:(int(m[1]),int(m[2]),float(m[3])) for f in ('buildings.py','props.py','scenery.py')
       for m in re.findall(r"(\w+)=\((?:\w+|lambda:.*?\)),(\d),(\d),([\d.]+)\)",open(f'{here}/{f}').read())}
lines=[]
for name,width,height in re.findall(r'name="(\w+)".*?frameWidth="(\d+)" frameHeight="(\d+)"',open(sys.argv[1]).read()):
    if name not in kinds: continue            # people: they stand where they are
    columns,rows,tall=kinds[name]
    x=int(width)/2-(columns+rows)*25
    y=int(height)/2+tall/2*math.cos(math.pi/6)*100/math.sqrt(2)+(rows-columns)*12.5
    lines.append(f'    "{name}": '+json.dumps(dict(columns=columns,rows=rows,x=round(x),y=round(y))))
print('{\n'+',\n'.join(lines)+'\n}')
