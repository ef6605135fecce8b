/**
 * The mascot as a drawing: a standing child that waves, once as a boy and once as a girl. It carries no ids, so
 * that any number of copies can stand in one page. Head and colours are exported because the app's pictures
 * (`scripts/media`) show the same two children in other poses.
 */

export interface Look {
  girl: boolean
  hair: string
  shine: string
  shirt: string
  shirtDeep: string
  trousers: string
  trousersDeep: string
}

export const INK = '#1F2A44'
export const SKIN = '#FFD9B3'
const SKIN_DEEP = '#F3B98C'

export const BOY: Look = {
  girl: false,
  hair: '#241A12',
  shine: '#4A382B',
  shirt: '#2F5FE0',
  shirtDeep: '#2449B4',
  trousers: '#243B6B',
  trousersDeep: '#1A2C52',
}

export const GIRL: Look = {
  girl: true,
  hair: '#5A3722',
  shine: '#7E5438',
  shirt: '#E0529C',
  shirtDeep: '#BD3A7E',
  trousers: '#5B2E63',
  trousersDeep: '#45214C',
}

export const stroke = (colour: string, width: number) =>
  `fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"`

const boyHair = (look: Look) =>
  `<path d="M47 84C36 36 66 11 105 13C112 4 126 3 133 8C129 10 127 12 127 15C160 21 184 46 173 84C168 80 165 72 163 64C152 61 141 53 135 44C128 50 118 50 110 43C102 51 93 51 86 44C80 54 69 61 57 64C55 72 52 80 47 82Z" fill="${look.hair}"/>` +
  `<path d="M65 38q9-12 23-15M133 26q12 4 20 13" ${stroke(look.shine, 5)}/>`

const girlHair = (look: Look) =>
  `<path d="M47 94C34 40 66 14 110 14C154 14 186 40 173 94C168 88 166 78 164 70C152 66 145 54 140 42C132 52 120 54 110 46C100 54 88 52 80 42C75 54 68 66 56 70C54 78 52 88 47 92Z" fill="${look.hair}"/>` +
  `<path d="M64 42q9-14 25-18M134 27q13 4 20 14" ${stroke(look.shine, 5)}/>` +
  `<ellipse cx="153" cy="63" rx="8.5" ry="6" transform="rotate(40 153 63)" fill="${look.shirt}"/><circle cx="151" cy="61" r="2" fill="#fff" opacity=".7"/>`

/** Behind the head: the girl's ponytail. */
export const tail = (look: Look) =>
  look.girl
    ? `<path d="M152 44C182 42 192 64 187 90C184 106 184 114 189 121C174 125 160 116 158 94Z" fill="${look.hair}"/>` +
      `<path d="M175 62q7 12 3 28" ${stroke(look.shine, 4)}/><circle cx="175" cy="50" r="7" fill="${look.shirt}"/>`
    : ''

const eyes = (look: Look) =>
  `<g class="mascot-eyes"><g fill="#fff"><ellipse cx="90" cy="91" rx="13" ry="14"/><ellipse cx="130" cy="91" rx="13" ry="14"/></g>` +
  (look.girl ? `<path d="M78 85q-3-1-6-5M142 85q3-1 6-5" ${stroke(INK, 3)}/>` : '') +
  `<g fill="${INK}"><ellipse cx="92" cy="92" rx="9" ry="10.5"/><ellipse cx="128" cy="92" rx="9" ry="10.5"/></g>` +
  `<g fill="#fff"><circle cx="95" cy="88" r="3.4"/><circle cx="131" cy="88" r="3.4"/><circle cx="88.500" cy="96" r="1.7"/><circle cx="124.500" cy="96" r="1.7"/></g></g>`

const laugh =
  `<path d="M92 116Q110 122 128 116Q127 135 110 135Q93 135 92 116Z" fill="#8E2F3C"/>` +
  `<path d="M94 117Q110 122 126 117L125 121Q110 126 95 121Z" fill="#fff"/>` +
  `<path d="M101 132Q110 124 119 132Q110 138 101 132Z" fill="#F0788A"/>`

/** Head with hair; the skull is a disc of radius 62 around (110, 84). Eyes and mouth can be others. */
export const head = (look: Look, gaze = eyes(look), mouth = laugh) =>
  `<g fill="${SKIN}"><circle cx="49" cy="95" r="10"/><circle cx="171" cy="95" r="10"/><circle cx="110" cy="84" r="62"/></g>` +
  `<path d="M46 91q6 2 5 9M174 91q-6 2-5 9" ${stroke(SKIN_DEEP, 2.5)}/>` +
  `<g fill="#FF8E8E" opacity=".5"><ellipse cx="70" cy="108" rx="9" ry="5.5"/><ellipse cx="150" cy="108" rx="9" ry="5.5"/></g>` +
  `<path d="M79 69q10-7 20-3M121 66q10-4 20 3" ${stroke(look.hair, 4.5)}/>` +
  gaze +
  `<path d="M107 107q3 2 6 0" ${stroke(SKIN_DEEP, 3)}/>` +
  mouth +
  (look.girl ? girlHair(look) : boyHair(look))

const body = (look: Look) =>
  `<ellipse cx="110" cy="251" rx="60" ry="6" fill="${INK}" opacity=".08"/>` +
  tail(look) +
  // legs and shoes
  `<path d="M80 186H140V238H114.500V204Q110 199 105.500 204V238H80Z" fill="${look.trousers}"/>` +
  `<path d="M80 226h25.500v7H80zM114.500 226H140v7h-25.500z" fill="#fff"/>` +
  `<g fill="#fff" stroke="#B4C0D6" stroke-width="1.500"><path d="M106.500 236v13H72c-2-8 2-10 8-13z"/><path d="M113.500 236v13H148c2-8-2-10-8-13z"/></g>` +
  `<path d="M73.500 250.500h31.500M115 250.500h31.500" ${stroke(look.shirt, 5)}/>` +
  // hanging arm, thumb towards the body
  `<path d="M63 160C59 172 60 184 65 194" ${stroke(SKIN, 15)}/><path d="M66 190l7 4" ${stroke(SKIN, 7)}/>` +
  `<path d="M78 136C60 140 50 154 49 170Q59 176 69 174C70 166 74 160 82 158Z" fill="${look.shirt}"/>` +
  `<path d="M49 170Q59 176 69 174L69.500 169Q59 171 49.800 165Z" fill="${look.shirtDeep}"/>` +
  // raised arm
  `<g class="mascot-wave"><path d="M168 134L194 104" ${stroke(SKIN, 15)}/>` +
  `<path d="M191 100l-3-12M196 95l1-14M200 96l7-12M204 101l9-6" ${stroke(SKIN, 7.5)}/><circle cx="197" cy="101" r="10" fill="${SKIN}"/></g>` +
  `<path d="M140 138C154 140 160 128 165 118Q176 122 181 130C174 148 160 164 142 166Z" fill="${look.shirt}"/>` +
  `<path d="M165 118Q176 122 181 130L178.500 134.500Q172 126 162.500 122.500Z" fill="${look.shirtDeep}"/>` +
  // torso; the head's shadow on it
  `<path d="M78 136H142Q148 150 146 168L144 188Q143 195 136 195H84Q77 195 76 188L74 168Q72 150 78 136Z" fill="${look.shirt}"/>` +
  `<path d="M79 136H141L142.500 140Q110 162 77.500 140Z" fill="${look.shirtDeep}"/>` +
  `<path d="M76 186.500Q110 191 144 186.500V188Q143 195 136 195H84Q77 195 76 188Z" fill="${look.shirtDeep}"/>` +
  `<path d="M110 154l4.300 8.800 9.700 1.400-7 6.800 1.700 9.700-8.700-4.600-8.700 4.600 1.700-9.700-7-6.800 9.700-1.400z" fill="#fff"/>`

const child = (look: Look) =>
  `<svg class="mascot-drawing" viewBox="0 0 220 260" aria-hidden="true" xmlns="http://www.w3.org/2000/svg">${body(look)}${head(look)}</svg>`

export const MASCOT_SVG_BOY = child(BOY)
export const MASCOT_SVG_GIRL = child(GIRL)
